using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

// The services list the achievements that they have paid for.
public sealed partial class KivoPlayerProfile
{
    /// <summary>Whoever has claimed none has no list.</summary>
    public bool SetAchievementsFromPlayerJSON(JSONNode? playerJSON) => SetAchievementsFromJSON(new JSONArray(
        (playerJSON?[Keys.Player.Achievements.Value]).AsArray.Select(static id => new JSONClass { [QuorServer.Parameters.UID.Value] = id.AsText })));
}
