using Zorvik.Common.Player;
using Zorvik.Savegame;

namespace Network;

/// <summary>A pool that saves the player's profile on this device instead of sending requests. The requests in the pool never complete.</summary>
public class QuorLocalRestRequestPool : QuorHttpRestRequestPool
{
    public override bool PerformPool()
    {
        if (IsCancelled)
            return true;
        if (QuorPlayerProgressionHelper.GetProfile() is not { } profile)
            return false;
        Savegame.SavePlayerProfile(profile, createPlayerProfile: false, ignoreDirty: false, ignoreAccessLapse: false);
        Action<bool>? listener = OnRequestPoolOver;
        listener.Alive?.Invoke(true);
        OnRequestPoolOver = listener;
        return true;
    }
}
