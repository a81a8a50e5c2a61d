#pragma once

// What the transport tells of its connection.

enum ConnectState : int { LineUnknown, LineNotMade, LineConnectingOrOpen, LineClosed };

// The code of a NetException. The log shows it as a number.
enum NetError : int {
    NoSocket = 2,
    ReadEndedEarly = 3,
    FrameTooLong = 4,
    ReadFoundClosed = 5,
    ReadInterrupted = 6,
    ReadFailed = 7,
    OptionRefused = 8,
    SendFailed = 9,
    ConnectFailed = 10,
    KeyRecordShort = 11,
    PayloadTooLong = 12,
    OtherNetError = 14,
};
