/*
 * Registers debug events that change a player's stored data directly: they credit currency, unlock
 * content, set cup points, shift the clock, or reset the ads profile or the whole player. Each
 * handler edits the data of the request it receives, and the class keeps no state between calls.
 * Resets take their values from a newly created player, so they match what new players start with.
 */
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Shortcuts for developers. The services for players don't register them.</summary>
internal static class DeveloperEvents
{
    /// <summary>
    /// Only these wallet entries can be credited; other names are refused before the wallet is
    /// read.
    /// </summary>
    private static readonly HashSet<string> _currencies =
    [
        Keys.Wallet.ResourcePoints.Value,
        Keys.Wallet.KivoTickets.Value,
        Keys.Wallet.XP.Value,
    ];

    /// <summary>Milliseconds.</summary>
    private static readonly long _maxOffset = (long)TimeSpan.FromDays(40 * 365).TotalMilliseconds;

    public static void AddTo(BackendService backend, GameRules rules, Rewards rewards)
    {
        backend.On(Keys.Debug.ResetAdsProfileEventKey, static request =>
        {
            // The clone is needed because the node still belongs to the newly created player, and
            // a node can have only one parent.
            request.Data[Keys.Player.AdsProfile.Value] = Players.CreateNew()[Keys.Player.AdsProfile.Value]!.DeepClone();
            return [];
        });
        backend.On(Keys.Debug.UnlockEverythingEventKey, request => UnlockEverything(request, rules, rewards));
        backend.On(Keys.Debug.CreditCurrencyEventKey, CreditCurrency);
        backend.On(Keys.Debug.ResetPlayerEventKey, ResetPlayer);
        backend.On(Keys.Debug.SetCupsPointsEventKey, SetCupsPoints);
        backend.On(Keys.Debug.SetPlayerDateOffsetMSEventKey, SetClock);
    }

    private static JsonObject CreditCurrency(PlayerEvent request)
    {
        string currency = (string)request.Attributes[Keys.Type.Value]!;
        if (!_currencies.Contains(currency))
            return request.Refuse(Keys.Type.Value);
        JsonNode wallet = request.Data[Keys.Player.Wallet.Value]!;
        // The sum is calculated as a long, so it can't overflow before it is limited. A balance of
        // 100 with a credit of -500 becomes 0, and large sums stop at 2,147,483,647.
        long balance = Math.Clamp((long)wallet[currency]! + (int)request.Attributes[Keys.Value.Value]!, 0, int.MaxValue);
        wallet[currency] = balance;
        return new JsonObject { [Keys.Wallet.Balance.Value] = balance };
    }

    private static JsonObject UnlockEverything(PlayerEvent request, GameRules rules, Rewards rewards)
    {
        var parts = new PlayerParts(request.Data);
        foreach (int part in rules.Research.Parts.Keys)
            parts.Add(part);
        rewards.Save(request.Data, parts);
        // Cars, and helmets below, are added only if the player has none, so repeating the event
        // doesn't pile up duplicates.
        foreach (int car in rules.CarModels.Keys)
            if (Rewards.CountItems(request.Data, Rewards.Vehicles, $"{car}") == 0)
                Rewards.AddItem(request.Data, Rewards.Vehicles, $"{car}");
        foreach (int helmet in rules.Rewards.OfficialHelmets)
            if (Rewards.CountItems(request.Data, Rewards.Helmets, $"{helmet}") == 0)
                Rewards.AddItem(request.Data, Rewards.Helmets, $"{helmet}");
        return [];
    }

    private static JsonObject ResetPlayer(PlayerEvent request)
    {
        // The offset has to be read before the data is cleared, so that a reset keeps the player's
        // shifted clock.
        long offset = JsonValues.Long(request.Data[Keys.Offset.Value]);
        request.Data.Clear();
        if (offset != 0)
            request.Data[Keys.Offset.Value] = offset;
        // The existing object is refilled rather than replaced, because the request holds on to
        // it. Values are cloned to detach them from the new player's tree.
        foreach ((string key, JsonNode? value) in Players.CreateNew())
            request.Data[key] = value?.DeepClone();
        return [];
    }

    /// <summary>Shifts the current time for this player. The game reads the offset with the player's data.</summary>
    private static JsonObject SetClock(PlayerEvent request)
    {
        // Limits the shift to 14,600 days in either direction.
        request.Data[Keys.Offset.Value] = Math.Clamp(JsonValues.Long(request.Attributes[Keys.Offset.Value]), -_maxOffset, _maxOffset);
        return [];
    }

    private static JsonObject SetCupsPoints(PlayerEvent request)
    {
        // Negative points are stored as 0.
        request.Data[Keys.Player.Ranking.Value]![Keys.Ranking.CupsPoints.Value] = Math.Max(
            0,
            (int)request.Attributes[Keys.Ranking.CupsPoints.Value]!
        );
        return [];
    }
}
