using System.Text.Json.Nodes;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>The passes that players have, with the gifts that they have chosen.</summary>
internal static class Passes
{
    /// <summary>Of a gift that isn't chosen yet.</summary>
    public const int Open = -1;

    public static void Add(JsonObject player, string pass) => player[Keys.Player.SeasonPassesData.Value]!.AsArray().Add((JsonNode)new JsonObject
    {
        [Keys.UID.Value] = pass, [Keys.SeasonPass.CarShortCode.Value] = Open, [Keys.SeasonPass.HelmetShortCode.Value] = Open,
    });
}
