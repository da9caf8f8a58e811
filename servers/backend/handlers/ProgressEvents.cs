using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Handles progress outside of races, such as missions, adverts, holidays and passes.</summary>
internal sealed class ProgressEvents(GameRules game, Wallets wallets, Rewards rewards)
{
    private const string Forbidden = "forbidden";
    private const string NotEnoughCurrency = "NotEnoughCurrency";
    private const string OwnsAll = "0";

    /// <summary>Maximum length of the mission progress that a player's game sends, in characters of JSON.</summary>
    private const int MaxProfileLength = 10_000;

    /// <summary>Minimum time between two rewards for the same mission. Not used for missions that require duels.</summary>
    private static readonly TimeSpan _minRewardInterval = TimeSpan.FromMinutes(1);

    // Keys in a player's shop data: the current holidays, and other holidays for which the player has bought a pass.
    private const string HolidaysKey = "holidays";
    private const string PreviousPassesKey = "holidayPasses";

    // States of the days in the holidays, as the game numbers them.
    private const int Closed = 0;
    private const int Opened = 1;
    private const int Collected = 2;

    // Types of adverts, as the game numbers them.
    private const int MainMenu = 0;
    private const int BoostDuelRewards = 1;
    private const int DailyGift = 2;
    private const int SkipChallenge = 3;

    private readonly RewardRules _rules = game.Rewards;

    public void AddTo(BackendService backend)
    {
        backend.On(Keys.Player.UpdatePreferencesEventKey, UpdatePreferences, tellsPlayer: false);
        backend.On(Keys.Player.RewardNewsletterSubscriptionEventKey, RewardNewsletter, tellsPlayer: false);
        backend.On(Keys.Player.UpdateTutorialProgressionEventKey, EndOnBoarding);
        backend.On(Keys.Player.UpdateMissionsProfileEventKey, CollectMission, tellsPlayer: false);
        backend.On(Keys.Ads.AdWatchedEventKey, WatchAd);
        backend.On(Keys.ChristmasPass.OpenDayEventKey, OpenHoliday);
        backend.On(Keys.ChristmasPass.ClaimDayGiftEventKey, ClaimHolidayGift);
        backend.On(Keys.SeasonPass.ClaimPendingRewardGiftEventKey, ClaimPassGift);
        backend.On(Keys.ESport.CompleteMissionEventKey, request => EndESportMission(request, isSkipped: false));
        backend.On(Keys.ESport.SkipMissionEventKey, request => EndESportMission(request, isSkipped: true));
        backend.On(Keys.ESport.UpdateMissionsProgressionEventKey, UpdateESportMission);
    }

    /// <summary>Updates the player's current e-sport mission, and adds the days of the annual holidays.</summary>
    public void Refresh(PlayerChange player)
    {
        JsonObject profile = player.Data[Keys.Player.ESportProfile.Value]!.AsObject();
        profile[Keys.ESport.CurrentMissionUID.Value] = FindESportMission(profile);
        AddHolidays(player);
    }

    /// <summary>Returns the ID of the first mission that isn't done yet, or an empty text.</summary>
    private string FindESportMission(JsonObject profile) => _rules.ESportMissions.Find(mission => !IsDone(profile, mission))?.UID ?? "";

    private static JsonObject UpdatePreferences(PlayerEvent request)
    {
        bool isDenied = bool.TryParse(JsonValues.Text(request, Keys.PlayerStats.AnalyticsDenied), out bool value) && value;
        JsonNode analytics = request.Data[Keys.PlayerStats.AnalyticsProperties.Value]!;
        analytics[Keys.PlayerStats.AnalyticsEnabled.Value] = !isDenied;
        analytics[Keys.PlayerStats.AnalyticsDenied.Value] = isDenied;
        return (JsonObject)analytics.DeepClone();
    }

    private JsonObject RewardNewsletter(PlayerEvent request)
    {
        if ((bool?)request.Data[Keys.Player.SubscribedToNewsletter.Value] == true)
            return [];
        request.Data[Keys.Player.SubscribedToNewsletter.Value] = true;
        wallets.Reward(request, Keys.Wallet.KivoTickets, _rules.NewsletterKivoTickets);
        return [];
    }

    /// <summary>Moves a player who has finished the lessons out of the beginners' league.</summary>
    private JsonObject EndOnBoarding(PlayerEvent request)
    {
        IReadOnlyList<DuelBox> lessons = [];
        if (JsonValues.Text(request, Keys.Player.EndOnBoarding) == "true" && game.Duels is { } duels)
        {
            // Guests who finished the lessons before they joined this host have no results here. They get the rewards of the lessons now.
            if (LeagueLadder.HasRacedNothing(duels, request))
                lessons = duels.OnBoardingBoxes;
            LeagueLadder.EndOnBoarding(duels, request);
            if (lessons.Count > 0)
                wallets.Reward(request, Keys.Wallet.XP, lessons.Count * duels.DuelParticipationXP);
        }
        var parts = new PlayerParts(request.Data);
        foreach (DuelBox lesson in lessons)
        {
            foreach (int part in lesson.Parts)
                parts.Add(part);
        }
        rewards.Save(request.Data, parts);
        return [];
    }

    /// <summary>Gives the reward for a completed mission. The game tracks the progress of its missions itself.</summary>
    private JsonObject CollectMission(PlayerEvent request)
    {
        JsonObject profile = request.Data[Keys.Player.MissionsProfile.Value]!.AsObject();
        int id = JsonValues.Int(request, Keys.Missions.CollectedMissionId);
        JsonObject missions = request.Attributes[Keys.Player.MissionsProfile.Value] as JsonObject ?? [];
        if (!_rules.Missions.TryGetValue(id, out MissionRules? mission) || missions.ToJsonString().Length > MaxProfileLength)
            return request.Refuse(Keys.Missions.CollectedMissionId.Value);
        // The time at which each mission was last collected. Other players don't see it.
        JsonObject collected = DuelRewards.GetOrAddObject(profile, Keys.Consumed);
        DateTimeOffset last = DateTimeOffset.FromUnixTimeMilliseconds(JsonValues.Long(collected[$"{id}"]));
        int duels = JsonValues.Int(profile[Keys.Missions.PersistentMissionFinishedRaces.Value]);
        bool canRepeat = !mission.IsOneTime && (request.Time - last).Duration() >= _minRewardInterval;
        bool isForbidden = mission.Duels > 0 ? duels < GetMinDuels(mission) : collected.ContainsKey($"{id}") && !canRepeat;
        if (isForbidden)
            return request.Refuse(Forbidden);
        if (mission.Duels > 0)
            profile[Keys.Missions.PersistentMissionFinishedRaces.Value] = 0;
        collected[$"{id}"] = request.Time.ToUnixTimeMilliseconds();

        Server.Parameter[] storedKeys =
        [
            Keys.Missions.CurrentMissionsIds,
            Keys.Missions.DailyMissionsIds,
            Keys.Missions.DailyMissionsCooldown,
            Keys.Missions.DailyMissionsPoolLeague,
            Keys.Missions.DailyMissionsPoolMissionIndex,
        ];
        foreach (Server.Parameter key in storedKeys)
            if (missions[key.Value] is { } value)
                profile[key.Value] = value.DeepClone();
        // Missions of a later version stay completed, so that the player doesn't get them again after the next update.
        int[] completed = [.. (profile[Keys.Missions.CompletedOneTimeMissions.Value] as JsonArray ?? []).Select(JsonValues.Int)];
        profile[Keys.Missions.CompletedOneTimeMissions.Value] = new JsonArray([
            .. collected
                .Select(static each => int.Parse(each.Key))
                .Where(each => _rules.Missions.GetValueOrDefault(each)?.IsOneTime ?? completed.Contains(each))
                .Select(static each => (JsonNode)each),
        ]);
        profile[Keys.Missions.CompletedMissionsCount.Value] = JsonValues.Int(profile[Keys.Missions.CompletedMissionsCount.Value]) + 1;
        profile[Keys.Date.Value] = request.Time.ToUnixTimeMilliseconds();
        return new JsonObject
        {
            [Keys.Player.MissionsProfile.Value] = profile.DeepClone(),
            [Keys.Rewards.Value] = new JsonArray(rewards.Give(request, mission.FindReward(LeagueOf(request)), $"{id}")),
        };
    }

    /// <summary>Returns how many finished duels are enough for a mission's reward. Some duels may be missing because of lost connections.</summary>
    private static int GetMinDuels(MissionRules mission) => (mission.Duels + 1) / 2;

    /// <summary>Returns the league whose rewards the player gets. League 0, the best one, gets the rewards of league 1.</summary>
    private static int LeagueOf(PlayerEvent request) =>
        Math.Max(JsonValues.Int(request.Data[Keys.Player.Ranking.Value]?[Keys.Ranking.LeagueTier.Value]), 1);

    private JsonObject WatchAd(PlayerEvent request)
    {
        int type = JsonValues.Int(request, Keys.Type);
        JsonObject ads = request.Data[Keys.Player.AdsProfile.Value]!.AsObject();
        (Server.Parameter key, long ticks, int duels) = type switch
        {
            MainMenu => (Keys.Ads.MainMenuAd, _rules.MainMenuAdTicksCooldown, _rules.MainMenuAdDuelsCooldown),
            BoostDuelRewards => (
                Keys.Ads.BoostDuelRewardsAd,
                _rules.BoostDuelRewardsAdTicksCooldown,
                _rules.BoostDuelRewardsAdDuelsCooldown
            ),
            DailyGift => (Keys.Ads.DailyGiftAd, 0L, 0),
            SkipChallenge => (Keys.Ads.SkipChallengeAd, 0L, 0),
            _ => (Keys.Type, 0L, 0),
        };
        if (ads[key.Value] is not JsonObject ad)
            return request.Refuse(Keys.Type.Value);
        DateTimeOffset last = DateTimeOffset.FromUnixTimeMilliseconds(JsonValues.Long(ad[Keys.Ads.WatchDate.Value]));
        bool isTooEarly =
            type == DailyGift
                ? last.UtcDateTime.Date >= request.Time.UtcDateTime.Date
                : JsonValues.Int(ad[Keys.DuelsCount.Value]) != 0 && last.AddTicks(ticks) > request.Time;
        if (isTooEarly)
            return request.Refuse(Forbidden);
        ad[Keys.Ads.WatchDate.Value] = request.Time.ToUnixTimeMilliseconds();
        ad[Keys.DuelsCount.Value] = duels;
        if (type == MainMenu)
            Wallets.Add(request, Keys.Wallet.KivoTickets, _rules.MainMenuAdKivoTickets);
        if (type != DailyGift)
            return [];
        Shop.ConsumeFreePack(request.Data);
        List<int> found = rewards.GiveParts(request, [null]);
        return new JsonObject
        {
            [Keys.JsonKey.Value] = new JsonObject
            {
                [Keys.RnD.PerfsPartsDescsUIDs.Value] = new JsonArray([.. found.Select(static part => (JsonNode)part)]),
            },
        };
    }

    /// <summary>Adds the days of the annual holidays. Those of earlier years are kept.</summary>
    private void AddHolidays(PlayerChange player)
    {
        if (_rules.Holidays.Count == 0)
            return;
        HolidayDates dates = _rules.FindHolidays(player.Time.UtcDateTime);
        JsonObject days = DuelRewards.GetOrAddObject(player.Data, Keys.Player.ChristmasPassProfile);
        ChangePass(player.Data, days, dates.KeyOf(0));
        if (days.ContainsKey(dates.KeyOf(_rules.Holidays.Count - 1)))
            return;
        for (int day = 0; day < _rules.Holidays.Count; day++)
            days.TryAdd(dates.KeyOf(day), Closed);
    }

    /// <summary>Removes the pass from the inventory after its holidays. Restores the pass if a wrong clock removed it too early.</summary>
    private void ChangePass(JsonObject player, JsonObject days, string holidays)
    {
        JsonObject shop = Shop.GetShop(player);
        string former = JsonValues.Text(shop[HolidaysKey]);
        if (former.Length == 0)
        {
            former =
                days.Count == 0 || days.ContainsKey(holidays)
                    ? holidays
                    : _rules
                        .FindHolidays(
                            DateTime.Parse(days.Select(static day => day.Key).Max(StringComparer.Ordinal)!, CultureInfo.InvariantCulture)
                        )
                        .KeyOf(0);
        }
        shop[HolidaysKey] = holidays;
        if (former == holidays)
            return;
        if (shop[PreviousPassesKey] is not JsonArray passes)
        {
            passes = [];
            shop[PreviousPassesKey] = passes;
        }
        if (Rewards.RemoveItem(player, Rewards.Offers, _rules.HolidayPass))
            passes.Add((JsonNode)former);
        if (passes.FirstOrDefault(pass => JsonValues.Text(pass) == holidays) is not { } pass)
            return;
        passes.Remove(pass);
        Rewards.AddItem(player, Rewards.Offers, _rules.HolidayPass);
    }

    /// <summary>Opens a day of the holidays, but not before its date.</summary>
    private JsonObject OpenHoliday(PlayerEvent request)
    {
        if (!TryFindHoliday(request, Closed, out string day, out HolidayRules? holiday))
            return request.Refuse(Forbidden);
        DuelRewards.GetOrAddObject(request.Data, Keys.Player.ChristmasPassProfile)[day] = Opened;
        rewards.Give(request, holiday.Opening, day);
        return [];
    }

    private JsonObject ClaimHolidayGift(PlayerEvent request)
    {
        if (
            Rewards.CountItems(request.Data, Rewards.Offers, _rules.HolidayPass) == 0
            || !TryFindHoliday(request, Opened, out string day, out HolidayRules? holiday)
        )
            return request.Refuse(Forbidden);
        DuelRewards.GetOrAddObject(request.Data, Keys.Player.ChristmasPassProfile)[day] = Collected;
        return WriteRewards(rewards.Give(request, holiday.Gift, day));
    }

    /// <summary>Finds the requested day of the holidays. Returns false if the day isn't available or isn't in the given state.</summary>
    private bool TryFindHoliday(PlayerEvent request, int state, out string day, [NotNullWhen(true)] out HolidayRules? holiday)
    {
        day = JsonValues.Text(request, Keys.UID);
        HolidayDates dates = _rules.FindHolidays(request.Time.UtcDateTime);
        int index = dates.FindDay(day, _rules.Holidays.Count);
        holiday = index < 0 ? null : _rules.Holidays[index];
        return holiday is not null
            && dates.Contains(request.Time.UtcDateTime)
            && dates.Begin.AddDays(index) <= request.Time.UtcDateTime
            && JsonValues.Int(request.Data[Keys.Player.ChristmasPassProfile.Value]?[day]) == state;
    }

    /// <summary>
    /// Gives the player the car or helmet that they have chosen as a gift from their pass. If they own all cars or all helmets, only marks the gift
    /// as claimed.
    /// </summary>
    private JsonObject ClaimPassGift(PlayerEvent request)
    {
        string uid = JsonValues.Text(request, Keys.UID);
        string car = JsonValues.Text(request, Keys.SeasonPass.CarShortCode);
        string helmet = JsonValues.Text(request, Keys.SeasonPass.HelmetShortCode);
        JsonObject? pass = (request.Data[Keys.Player.SeasonPassesData.Value] as JsonArray)
            ?.OfType<JsonObject>()
            .FirstOrDefault(each => JsonValues.Text(each[Keys.UID.Value]) == uid);
        bool isCar = car.Length > 0;
        Server.Parameter key = isCar ? Keys.SeasonPass.CarShortCode : Keys.SeasonPass.HelmetShortCode;
        if (pass is null || isCar == (helmet.Length > 0) || JsonValues.Int(pass[key.Value]) != Passes.Open)
            return request.Refuse(Forbidden);
        (string category, string chosen) = isCar ? (Rewards.Vehicles, car) : (Rewards.Helmets, helmet);
        IEnumerable<int> all = isCar ? game.CarModels.Keys : _rules.OfficialHelmets;
        if (chosen == OwnsAll)
        {
            if (!Rewards.OwnsAll(request.Data, category, all))
                return request.Refuse(Forbidden);
            pass[key.Value] = 0;
            return [];
        }
        if (!all.Contains(JsonValues.Int(chosen)) || Rewards.CountItems(request.Data, category, chosen) > 0)
            return request.Refuse(Forbidden);
        Rewards.AddItem(request.Data, category, chosen);
        pass[key.Value] = isCar ? game.CarModels[JsonValues.Int(chosen)] : JsonValues.Int(chosen);
        return [];
    }

    private JsonObject EndESportMission(PlayerEvent request, bool isSkipped)
    {
        JsonObject profile = request.Data[Keys.Player.ESportProfile.Value]!.AsObject();
        string id = JsonValues.Text(request, Keys.UID);
        if (
            id.Length == 0
            || id != FindESportMission(profile)
            || _rules.ESportMissions.Find(mission => mission.UID == id) is not { } ended
            || (isSkipped && !ended.IsSkippable)
        )
            return request.Refuse(Forbidden);
        if (isSkipped && !Wallets.TryPay(request, Keys.Wallet.KivoTickets, _rules.MissionSkipCreditsCost))
            return request.Refuse(NotEnoughCurrency);
        GetCompletedMissions(profile, ended).Add((JsonNode)id);
        profile[Keys.ESport.CurrentMissionUID.Value] = FindESportMission(profile);
        profile.Remove(Keys.ESport.MissionsProgressionJSON.Value);
        return isSkipped ? [] : WriteRewards(rewards.Give(request, ended.Reward, id));
    }

    private JsonObject UpdateESportMission(PlayerEvent request)
    {
        JsonObject profile = request.Data[Keys.Player.ESportProfile.Value]!.AsObject();
        if (
            request.Attributes[Keys.ESport.MissionsProgressionJSON.Value] is not JsonObject progress
            || progress.ToJsonString().Length > MaxProfileLength
        )
            return request.Refuse(Keys.ESport.MissionsProgressionJSON.Value);
        profile[Keys.ESport.CurrentMissionUID.Value] = FindESportMission(profile);
        profile[Keys.ESport.MissionsProgressionJSON.Value] = progress.DeepClone();
        return [];
    }

    private static bool IsDone(JsonObject profile, ESportMissionRules mission) =>
        GetCompletedMissions(profile, mission).Any(each => JsonValues.Text(each) == mission.UID);

    private static JsonArray GetCompletedMissions(JsonObject profile, ESportMissionRules mission) =>
        profile[(mission.IsSkippable ? Keys.ESport.SkippableMissions : Keys.ESport.OneTimeMissions).Value]!.AsArray();

    private static JsonObject WriteRewards(JsonNode reward) =>
        new() { [Keys.JsonKey.Value] = new JsonObject { [Keys.Rewards.Value] = new JsonArray(reward) } };
}
