using Zorvik.Savegame;

namespace Network;

/// <summary>Sends nothing: saving the player's profile on this device stands for all its members, which never complete.</summary>
public class QuorLocalRestRequestPool : QuorHttpRestRequestPool
{
    public override bool PerformPool()
    {
        if (IsCancelled) return true;
        if (!GameManager.HasInstance || GameManager.Instance.PlayerProfile is not QuorPlayerProfile profile)
        {
            Logger.LogError(GetType().Name, "Player profile cast failed");
            return false;
        }
        Savegame.SavePlayerProfile(profile, createPlayerProfile: false, ignoreDirty: false, ignoreAccessLapse: false);
        Action<bool>? listener = OnRequestPoolOver;
        listener.Alive?.Invoke(true);
        OnRequestPoolOver = listener;
        return true;
    }
}
