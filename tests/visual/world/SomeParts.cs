/*
 * Writes a fixed state into a player's JSON object, in place: league, wallet, parts, one deck and
 * three blueprint slots. The parts are edited through a PlayerParts made from the same object, and
 * its Save follows once levels and deck are set. The catalog must be loaded, and the ranking and
 * wallet nodes must exist.
 */
using System.Text.Json.Nodes;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Visual.World;

/// <summary>Gives the player a higher league, money, parts and blueprints.</summary>
internal static class SomeParts
{
    private const int League = 5;
    private const int OpenPlaces = 7;
    private const int Fitted = 5;

    public static void AddParts(JsonObject player)
    {
        JsonNode ranking = player[Keys.Player.Ranking.Value]!;
        ranking[Keys.Ranking.LeagueTier.Value] = League;
        ranking[Keys.Ranking.HighestLeagueReached.Value] = League;
        JsonNode wallet = player[Keys.Player.Wallet.Value]!;
        wallet[Keys.Wallet.KivoTickets.Value] = 24;
        wallet[Keys.Wallet.ResourcePoints.Value] = 3450;
        wallet[Keys.Wallet.XP.Value] = 9000;

        var parts = new PlayerParts(player);
        // Skips the catalog positions 1, 4, 7 and so on, which leaves about a third of the parts
        // out.
        foreach (int part in RnDHelpers.Catalog!.PerformancePartDescs.Keys.Where(static (_, i) => i % 3 != 1))
            parts.Add(part);
        // The remainders spread the values without chance: the part at index 3 gets level 4 and
        // count 7, since 15 % 8 is 7.
        for (int i = 0; i < parts.All.Count; i++)
        {
            parts.All[i].Level = 1 + i % 4;
            parts.All[i].Count = i * 5 % 8;
            parts.All[i].IsNew = i % 5 == 0;
        }
        int legendary = parts.All.First(static part => RnDHelpers.FindPartDesc(part.Description)!.IsLegendary).UID;
        int[] others =
        [
            .. parts
                .All.Where(static part => RnDHelpers.FindPartDesc(part.Description)!.Rarity <= PartRarity.Rare)
                .Select(static part => part.UID),
        ];
        // Takes the common parts at 0, 4, 8 and 12, so at least 13 must qualify. The last place
        // goes to the legendary part.
        for (int i = 0; i < Fitted; i++)
            parts.Decks[0][i] = i == Fitted - 1 ? legendary : others[i * 4];
        parts.Save(OpenPlaces);

        (int Rarity, int State, int MinutesAgo)[] blueprints = [(2, 2, 4), (1, 1, 0), (0, 2, 30)];
        // The position in the array is the number of the slot.
        for (int i = 0; i < blueprints.Length; i++)
        {
            JsonObject slot = Blueprints.SlotsOf(player)[i];
            slot[Keys.RnD.Rarity.Value] = blueprints[i].Rarity;
            slot[Keys.RnD.ResearchState.Value] = blueprints[i].State;
            slot[Keys.Ranking.LeagueTier.Value] = League;
            slot[Keys.RnD.ResearchStartTime.Value] = DateTimeOffset.UtcNow.AddMinutes(-blueprints[i].MinutesAgo).ToUnixTimeMilliseconds();
        }
    }
}
