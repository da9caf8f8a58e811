using Zorvik.Common.Player;
using Zorvik.Savegame;

namespace Network;

/// <summary>A pool that sends nothing. Instead, it saves the player's profile on this device. The requests in the pool never complete.</summary>
public class QuorLocalRestRequestPool : QuorHttpRestRequestPool
{
    public override bool PerformPool()
    {
        if (IsCancelled) return true;
        if (QuorPlayerProgressionHelper.GetProfile() is not { } profile) return false;
        Savegame.SavePlayerProfile(profile, createPlayerProfile: false, ignoreDirty: false, ignoreAccessLapse: false);
        Action<bool>? listener = OnRequestPoolOver;
        listener.Alive?.Invoke(true);
        OnRequestPoolOver = listener;
        return true;
    }
}
