using Purchase;
using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Agents = Zorvik.Network.QuorServer.Parameters;
using ContentData = System.Collections.Generic.Dictionary<string, Zorvik.Common.JSONNode?>;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the services' rules for seasons from the catalog's records.</summary>
internal sealed class GrandPrixServiceRules
{
    private const int SerieReward = 40;

    private readonly List<ISeasonalContentDescription> _contents = GrandPrixRecords.Build().ContentsDescriptions;
    private readonly PurchaseDescription _goods = PurchaseRecords.Build().Description!;

    private readonly Dictionary<int, GPEventSessionDescription> _sessions = SeriesCircuits
        .All.SelectMany(static circuit => GrandPrixRecords.BuildSessions(new KivoRace(SeriesIds.GrandPrixRaces + circuit.Id), circuit))
        .ToDictionary(static session => session.UniqueID);

    /// <summary>The JSON texts of the tables in <see cref="_tiers"/>, in the same order. Used to store equal tables only once.</summary>
    private readonly List<string> _tierTexts = [];
    private readonly List<List<GrandPrixTier>> _tiers = [];

    public static GrandPrixRules Build() => new GrandPrixServiceRules().BuildAll();

    private GrandPrixRules BuildAll()
    {
        GrandPrixSeason[] seasons = [.. _contents.OfType<GPEventSeasonDescription>().Select(BuildSeason)];
        return new GrandPrixRules
        {
            Seasons = [.. seasons],
            Tiers = _tiers,
            SerieReward = new RewardPack { ResourcePoints = SerieReward },
            Courses = _contents
                .OfType<GPEventDescription>()
                .DistinctBy(CourseOf)
                .ToDictionary(CourseOf, prix => prix.GPEventSeries.ConvertAll(BuildSerie)),
        };
    }

    private GrandPrixSeason BuildSeason(GPEventSeasonDescription season)
    {
        ContentData data = season.ComputeSynchronizeData();
        (DateTime announced, _) = FindDays(data, SeasonalContentPhase.Preview);
        (DateTime begin, DateTime end) = FindDays(data, SeasonalContentPhase.Ongoing);
        (_, DateTime over) = FindDays(data, SeasonalContentPhase.Results);
        return new GrandPrixSeason
        {
            UID = season.UniqueID,
            Announced = announced,
            Begin = begin,
            End = end,
            Over = over,
            LeaguePools = ReadNumbers(data[Prix.GPEventLeagueIdToLeaguePoolID.Value]),
            EntryCosts = ReadNumbers(data[Prix.EntryCost.Value]),
            EntryRules = ReadEntryRules(data[Prix.Restriction.Value], season.Restriction),
            Tiers = Share(data[Keys.Rewards.Value].AsArray),
            Events = [.. data[Prix.GPEventsArray.Value].AsArray.Select(uid => BuildEvent(Find<GPEventDescription>(uid)))],
            Specials = [.. data[Prix.GPEventsSpecialArray.Value].AsArray.Select(uid => BuildSpecial(Find<GPEventSpecialDescription>(uid)))],
            Pass = !data[Prix.UseSeasonPass.Value].AsBool
                ? null
                : new GrandPrixPass(
                    end.AddDays(-season.NbDaysBeforeEventEndToStopSellingPass),
                    data[Prix.SeasonPassFactor.Value].AsFloat,
                    ReadReward(data[Prix.RewardsWhenSeasonPassBought.Value])
                ),
        };
    }

    private T Find<T>(JSONNode? uid)
        where T : ISeasonalContentDescription
    {
        return (T)_contents.Find(content => content.UniqueID == uid.AsInt)!;
    }

    private GrandPrixEvent BuildEvent(GPEventDescription prix)
    {
        ContentData data = prix.ComputeSynchronizeData();
        (DateTime begin, DateTime end) = FindDays(data, SeasonalContentPhase.Ongoing);
        return new GrandPrixEvent(prix.UniqueID, CourseOf(prix), Share(data[Keys.Rewards.Value].AsArray), begin, end);
    }

    private GrandPrixSpecial BuildSpecial(GPEventSpecialDescription special)
    {
        ContentData data = special.ComputeSynchronizeData();
        return new GrandPrixSpecial(
            special.UniqueID,
            FindDays(data, SeasonalContentPhase.Ongoing).End,
            [.. data[Prix.GPEventsArray.Value].AsArray.Select(static uid => uid.AsInt)],
            // The lower limit is exclusive in the catalog but inclusive in these rules, so add 1.
            [.. ReadTiers(data[Keys.Rewards.Value].AsArray).Select(static tier => tier with { Points = tier.Points + 1 })]
        );
    }

    private static int CourseOf(GPEventDescription prix) => prix.GPEventSeries[0].SessionUIDs[0];

    /// <summary>Returns the start and end of a phase. If the phase is missing, both are <see cref="DateTime.MaxValue"/>.</summary>
    private static (DateTime Begin, DateTime End) FindDays(ContentData data, SeasonalContentPhase phase)
    {
        JSONNode? days = data[Agents.SeasonalContentAgents.Value]
            .AsArray.FirstOrDefault(agent => (agent?[Agents.Phase.Value]).AsText == phase.ToString());
        return days is null ? (DateTime.MaxValue, DateTime.MaxValue) : (Read(Agents.StartDate.Value), Read(Agents.EndDate.Value));

        DateTime Read(string key) => GSExtensions.GetDate(days, key, isTicks: true);
    }

    private static Dictionary<int, int> ReadNumbers(JSONNode? json) =>
        (json as JSONClass ?? []).ToDictionary(static pair => JSONNode.Parse(pair.Key).AsInt, static pair => pair.Value.AsInt);

    /// <summary>Reads the entry rules from the JSON. The required elite league is missing there and comes from the restriction.</summary>
    private static GrandPrixEntryRules ReadEntryRules(JSONNode? json, GPEventSeasonRestriction? restriction) =>
        new(
            json?[Keys.RaceEvent.MinimumLeagueID.Value] is { } league ? league.AsInt : null,
            restriction is { ApplyMinimumHighestEliteLeagueId: true, MinimumHighestEliteLeagueId: var elite } ? elite : null,
            json?[Prix.CarsUIDs.Value] is { } cars ? [.. cars.AsArray.Select(static car => car.AsText)] : null,
            (json?[Prix.MissionsCount.Value]).AsInt
        );

    private int Share(JSONArray tiers)
    {
        string text = tiers.ToString();
        int index = _tierTexts.IndexOf(text);
        if (index >= 0)
            return index;
        _tierTexts.Add(text);
        _tiers.Add([.. ReadTiers(tiers)]);
        return _tiers.Count - 1;
    }

    /// <summary>Returns the tiers, the lowest first.</summary>
    private IEnumerable<GrandPrixTier> ReadTiers(JSONArray tiers) =>
        tiers
            .Select(tier => new GrandPrixTier(
                (tier?[Prix.MinValue.Value]).AsInt,
                (tier?[Prix.Tier.Value]).AsInt,
                tier?[Keys.Rewards.Value] is JSONArray pools ? [.. pools.Select(ReadReward)] : [ReadReward(tier?[Keys.Rewards.Value])]
            ))
            .OrderBy(static tier => tier.Points);

    private RewardPack ReadReward(JSONNode? json)
    {
        string id = (json?[Prix.CardPackID.Value]).AsText;
        RewardPack pack = id.Length > 0 ? GoodsRecords.Open(_goods, id) : new RewardPack();
        var items = pack.Items.ToDictionary();
        ReadOnlySpan<(string, PurchaseType)> categories =
        [
            (Keys.Player.Cars.Value, PurchaseType.Vehicle),
            (Keys.Player.Helmets.Value, PurchaseType.OfficialHelmet),
            (Keys.Customization.Liveries.Value, PurchaseType.Livery),
            (Keys.Customization.Stickers.Value, PurchaseType.KivoSticker),
        ];
        foreach ((string key, PurchaseType category) in categories)
        {
            if ((json?[key]).AsArray is { Count: > 0 } ids)
                items[$"{category}"] = [.. items.GetValueOrDefault($"{category}") ?? [], .. ids.Select(static id => id.AsText)];
        }
        return pack with
        {
            KivoTickets = pack.KivoTickets + (json?[Keys.Wallet.KivoTickets.Value]).AsInt,
            ResourcePoints = pack.ResourcePoints + (json?[Keys.Wallet.ResourcePoints.Value]).AsInt,
            Items = items,
        };
    }

    private GrandPrixSerieRules BuildSerie(GPEventSerie serie) =>
        new()
        {
            Id = serie.Id,
            Sessions = serie.SessionUIDs.ConvertAll(uid => BuildSession(_sessions[uid])),
            Points = serie.Points,
            MinPoints = serie.MinPoints,
            PointsPerMillisecond = serie.SerieType == GPEventSerieType.Race ? serie.PointsBonusSecondary : serie.PointsBonus,
            PointsByPosition = serie.PointsArray,
            LastPosition = serie.MaxBeginRank,
            PoleTimes = serie.PolePositionTimes.ConvertAll(GetTicks),
            TargetPositionTimes = serie.R1PositionTimes.ConvertAll(GetTicks),
        };

    private static GrandPrixSessionRules BuildSession(GPEventSessionDescription session)
    {
        KivoEventObjectiveType type = session.Objectives!.ObjectiveType;
        List<GrandPrixObjective> objectives = session.Objectives.ObjectiveValues.ConvertAll(value => new GrandPrixObjective(
            KivoEventObjectiveTypeHelper.ConvertScoreToServer(type, value.Value),
            KivoEventObjectiveTypeHelper.ConvertSubScoreToServer(type, (value as GPEventObjectiveValueSubValue)?.SubValue ?? 0f)
        ));
        CircuitPlan plan = Array.Find(SeriesCircuits.All, circuit => SeriesIds.GrandPrixRaces + circuit.Id == session._raceUID)!;
        return new GrandPrixSessionRules(session.UniqueID, type.ToString(), objectives)
        {
            MinTicks = plan.MinLapTime.Ticks * session._lapCount,
        };
    }

    private static long GetTicks(GPEventObjectiveValue value) =>
        KivoEventObjectiveTypeHelper.ConvertScoreToServer(KivoEventObjectiveType.Time, value.Value);
}
