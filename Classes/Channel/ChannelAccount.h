#pragma once

// Who signs in, and what the channel is told of the player's role and orders.

// What the player typed, for the sign-in without a channel. An empty text leaves the one from before.
void SetLoginAccount(const char *account, const char *text);
void SetPlatformAccount(const char *key); // of the channel's own sign-in

// The role has been loaded, or its level set. Only the platform with the id 14 hears of it.
void UpdatePlatformRoleInfo();

// The server gives the diamonds, once the channel has told it of the payment.
void RequestPlatformPay(int amount, int count, int goodsIndex);

// What some channels want to be told. None of them is published here, so nobody listens.
inline void onGameEntered() {}
inline void onPlayerLevelUp(int level) {}
inline void onDiamondConsume(int kind, int diamonds) {}
inline void onRoleNameCreated(const char *text) {}
inline void onPlatformLinkButton(const char *joinKey) {}
