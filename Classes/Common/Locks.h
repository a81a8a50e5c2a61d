#pragma once

#include <pthread.h>

class ILock {
public:
    virtual ~ILock() = default;

    virtual bool Lock() = 0; // true when the lock is held
    virtual void Unlock() = 0;
};

// Guards what the main and the network thread share; a plain member of the object whose data it guards. A thread must
// not take it twice.
class CLightLock : public ILock {
public:
    CLightLock() = default;
    CLightLock(const CLightLock &) = delete;
    CLightLock &operator=(const CLightLock &) = delete;
    ~CLightLock() override { pthread_mutex_destroy(&m_mutex); }

    bool Lock() override { return pthread_mutex_lock(&m_mutex) == 0; }
    void Unlock() override { pthread_mutex_unlock(&m_mutex); }

private:
    pthread_mutex_t m_mutex = PTHREAD_MUTEX_INITIALIZER;
};

// Holds a lock for the length of a scope.
class CAutoLock {
public:
    explicit CAutoLock(ILock *lock) : m_lock(lock->Lock() ? lock : nullptr) {}
    CAutoLock(const CAutoLock &) = delete;
    CAutoLock &operator=(const CAutoLock &) = delete;
    ~CAutoLock() {
        if (m_lock)
            m_lock->Unlock();
    }

private:
    ILock *m_lock;
};
