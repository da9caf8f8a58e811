using Zorvik.Common.Player;
using Zorvik.Savegame;

namespace Network;

/// <summary>Sends nothing: saving the player's profile on this device stands for all its members, which never complete.</summary>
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
