using Zorvik.Achievements;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

// The services list the achievements that they have paid for, and know how far the player is with the others.
public sealed partial class KivoPlayerProfile
{
    /// <summary>Whoever has claimed none has no list.</summary>
    public bool SetAchievementsFromPlayerJSON(JSONNode? playerJSON)
    {
        foreach ((string id, JSONNode? steps) in playerJSON?[Keys.Player.AchievementsProgress.Value] as JSONClass ?? [])
        {
            if (GetAchievement(id) is not { } record) Achievements.Add(record = new QuorAchievementProfile(id) { Owner = ServerUID });
            // This device may know of a race that nobody else has heard of yet.
            record.CurrentProgression = Math.Max(record.CurrentProgression, steps.AsInt);
        }
        return SetAchievementsFromJSON(new JSONArray(
            (playerJSON?[Keys.Player.Achievements.Value]).AsArray.Select(static id => new JSONClass { [QuorServer.Parameters.UID.Value] = id.AsText })));
    }
}
