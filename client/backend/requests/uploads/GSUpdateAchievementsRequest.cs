using Zorvik.Achievements;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores the player's progress in the achievements.</summary>
public sealed class GSUpdateAchievementsRequest(KivoPlayerProfile player, Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    /// <summary>Always true, because the next race reports the progress again.</summary>
    public override bool FailsSilently => true;

    public override bool HandleError() => false;

    protected override void SendRequest()
    {
        var progress = new JSONClass();
        foreach (QuorAchievementProfile record in player.Achievements.Where(static record => record.CurrentProgression > 0))
            progress[record.UID] = record.CurrentProgression;
        SendEvent(Keys.Player.UpdateAchievementsEventKey.Value, new JSONClass { [Keys.Player.AchievementsProgress.Value] = progress });
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);
}
