using Zorvik.Achievements;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

// The services send the player's claimed achievements, and the progress in all achievements.
public sealed partial class KivoPlayerProfile
{
    /// <summary>
    /// Reads the player's progress and claimed achievements. The list of claimed achievements is missing until the player claims one.
    /// </summary>
    public bool SetAchievementsFromPlayerJSON(JSONNode? playerJSON)
    {
        foreach ((string id, JSONNode? steps) in playerJSON?[Keys.Player.AchievementsProgress.Value] as JSONClass ?? [])
        {
            if (GetAchievement(id) is not { } record)
            {
                record = new QuorAchievementProfile(id) { Owner = ServerUID };
                Achievements.Add(record);
            }
            // This device may have counted a race that hasn't been reported yet.
            record.CurrentProgression = Math.Max(record.CurrentProgression, steps.AsInt);
        }
        JSONArray claimed = [];
        foreach (JSONNode? id in (playerJSON?[Keys.Player.Achievements.Value]).AsArray)
            claimed.Add(new JSONClass { [QuorServer.Parameters.UID.Value] = id.AsText });
        return SetAchievementsFromJSON(claimed);
    }
}
