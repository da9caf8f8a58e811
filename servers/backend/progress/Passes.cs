using System.Text.Json.Nodes;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>The passes that players have, with the gifts that they have chosen.</summary>
internal static class Passes
{
    /// <summary>Stands for a gift that isn't chosen yet.</summary>
    public const int Open = -1;

    /// <param name="kind">Empty for the pass of a season, which brings a car as well.</param>
    public static void Add(JsonObject player, string pass, string kind)
    {
        var added = new JsonObject { [Keys.UID.Value] = pass, [Keys.SeasonPass.HelmetShortCode.Value] = Open };
        if (kind.Length > 0) added[Keys.Type.Value] = kind;
        else added[Keys.SeasonPass.CarShortCode.Value] = Open;
        player[Keys.Player.SeasonPassesData.Value]!.AsArray().Add((JsonNode)added);
    }

    /// <summary>False where none waits.</summary>
    /// <param name="model">The chosen car.</param>
    public static bool TryChooseCar(JsonObject player, int model)
    {
        JsonObject? pass = (player[Keys.Player.SeasonPassesData.Value] as JsonArray)?.OfType<JsonObject>()
            .FirstOrDefault(static pass => Told.Int(pass[Keys.SeasonPass.CarShortCode.Value]) == Open);
        if (pass is null) return false;
        pass[Keys.SeasonPass.CarShortCode.Value] = model;
        return true;
    }
}
