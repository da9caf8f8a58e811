using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>The data that players see of each other.</summary>
internal static class PublicProfile
{
    private static readonly Server.Parameter[] _shared =
    [
        Keys.Player.Nickname,
        Keys.Player.ShortName,
        Keys.Player.FlagCountryCode,
        Keys.Player.Number,
        Keys.Player.Helmet,
        Keys.Player.GamertagBanner,
        Keys.Player.GamertagBadge,
        Keys.Player.Vehicle,
        Keys.Player.Ranking,
        Keys.Player.RnDProfile,
    ];

    public static JsonObject Create(string account, JsonObject player, DateTimeOffset time)
    {
        var shown = new JsonObject { [Keys.UID.Value] = account, [Keys.VIP.Value] = Players.IsVIP(player, time) };
        foreach (Server.Parameter key in _shared)
            if (player[key.Value] is { } value)
                shown[key.Value] = value.DeepClone();
        // Remove angle brackets, so that names can't contain markup.
        foreach (Server.Parameter key in new[] { Keys.Player.Nickname, Keys.Player.ShortName })
            shown[key.Value] = ((string?)shown[key.Value] ?? "").Replace("<", "").Replace(">", "");
        return shown;
    }

    /// <summary>Creates the public profile of an AI rival: one of the game's own drivers, about as strong as the player.</summary>
    public static JsonObject CreateAIRival(DuelPilot pilot, JsonObject player, int cups)
    {
        var shown = (JsonObject)player.DeepClone();
        shown[Keys.UID.Value] = "";
        shown[Keys.VIP.Value] = false;
        shown[Keys.Player.Nickname.Value] = pilot.Nickname;
        shown[Keys.Player.ShortName.Value] = pilot.ShortName;
        shown[Keys.Player.Number.Value] = pilot.Number;
        shown[Keys.Player.Helmet.Value] = pilot.Helmet;
        shown[Keys.Player.GamertagBanner.Value] = pilot.GamertagBanner;
        shown[Keys.Player.GamertagBadge.Value] = pilot.GamertagBadge;
        shown[Keys.Player.FlagCountryCode.Value] = pilot.FlagCountryCode;
        if (shown[Keys.Player.Ranking.Value] is JsonObject ranking)
            ranking[Keys.Ranking.CupsPoints.Value] = cups;
        // The car has its team's colours, not the player's paint.
        JsonNode car = Players.CreateNew()[Keys.Player.Vehicle.Value]!.DeepClone();
        car[Keys.Vehicle.ModelDescUID.Value] = pilot.ModelDescUID;
        shown[Keys.Player.Vehicle.Value] = car;
        return shown;
    }

    public static int CupsOf(JsonObject profile) => (int?)profile[Keys.Player.Ranking.Value]?[Keys.Ranking.CupsPoints.Value] ?? 0;

    public static int LeagueOf(JsonObject profile) => (int?)profile[Keys.Player.Ranking.Value]?[Keys.Ranking.LeagueTier.Value] ?? 0;
}
