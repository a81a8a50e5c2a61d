// Messages into frames and frames into messages, as the network thread does it; 4095 bytes are the most that a request
// can carry.

#include "Classes/NetWork/FrameCoding.h"
#include "Classes/NetWork/NetTcpUnit.h"
#include "tests/support/Allocations.h"

#include <benchmark/benchmark.h>

namespace {

template <class Work>
void measure(benchmark::State &state, Work work) {
    const std::size_t before = allocationCount();
    for (auto _ : state)
        work();
    state.SetBytesProcessed(state.iterations() * state.range(0));
    state.counters["allocations"] =
        benchmark::Counter(double(allocationCount() - before), benchmark::Counter::kAvgIterations);
}

void encode(benchmark::State &state) {
    NetTcpUnit unit;
    std::vector<std::uint8_t> frame(8192);
    measure(state, [&] {
        auto *packet = unit.ExtractSendPacket(std::uint16_t(state.range(0)));
        benchmark::DoNotOptimize(unit.EncodePacket(packet, frame.data(), int(frame.size())));
        unit.ReleaseSendPacket(packet);
    });
}

void decode(benchmark::State &state) {
    NetTcpUnit unit;
    const int size = int(state.range(0));
    std::vector<std::uint8_t> body(size + 4);
    const char key[16] = {}; // leaves the body as it is, for the next round
    body[2] = std::uint8_t(size);
    body[3] = std::uint8_t(size >> 8);
    measure(state, [&] {
        XorScramble(body.data(), body.size(), key);
        unit.ReleaseRecvPacket(unit.ParseRecv(body.data(), int(body.size())));
    });
}

BENCHMARK(encode)->Name("Packets/encode")->Arg(64)->Arg(4095);
BENCHMARK(decode)->Name("Packets/decode")->Arg(64)->Arg(4095);

} // namespace
