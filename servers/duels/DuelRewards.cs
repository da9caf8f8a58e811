using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>The player's rewards for a duel.</summary>
/// <param name="Outcome">1 for a victory, -1 for a defeat, 0 if the player has neither won nor lost.</param>
/// <param name="Cups">Negative if cups are lost.</param>
/// <param name="Rarity">The rarity of the blueprint that was won; -1 for none.</param>
internal sealed record DuelRewards(int Outcome, int Cups, int Tickets, int Rarity, int Experience, int BonusPoints, int[] SectorPoints)
{
    private const int NoBox = -1;

    /// <summary>Difference in cups at which the stronger player is expected to win ten times out of eleven.</summary>
    private const double RatingStep = 400.0;

    public int ResearchPoints => BonusPoints + SectorPoints.Sum();

    public static DuelRewards Compute(DuelRules rules, DuelSeat player, int cups, int league, Random chance)
    {
        DuelLeague rates = rules.Leagues[Math.Clamp(league, 0, rules.Leagues.Count - 1)];
        DuelTimes own = player.OwnTimes;
        DuelTimes rival = player.RivalTimes;
        bool hasFinished = player.Finish == DuelFinish.RaceComplete;
        bool hasWaited = player.Finish is DuelFinish.RaceComplete or DuelFinish.CarBroken;
        bool hasWon = hasFinished && (rival.Chrono <= 0 || own.Chrono < rival.Chrono);

        // A surprising result changes the cups more than an expected one. An AI rival is treated as equally strong.
        int rivalCups = player.Opponent is { HasLeftBeforeRace: false } opponent ? PublicProfile.CupsOf(opponent.Profile) : cups;
        float expectation = (float)(1.0 / (1.0 + Math.Pow(10.0, (rivalCups - cups) / RatingStep)));
        int outcome =
            hasWon ? 1
            : player.CannotLose || (hasFinished && own.Chrono == rival.Chrono) ? 0
            : -1;
        float delta = outcome switch
        {
            > 0 => Lerp(rates.DuelWinnerMaxSkillDelta, rates.DuelWinnerMinSkillDelta, expectation),
            < 0 => Lerp(rates.DuelLoserMinSkillDelta, rates.DuelLoserMaxSkillDelta, expectation),
            _ => 0f,
        };
        int newCups = Math.Clamp(
            cups + (int)MathF.Round(delta),
            Math.Min(cups, LeagueLadder.GetMinCups(rules, league)),
            rules.MaxCupsPointsAllowed
        );

        float bonus = hasFinished ? GetSafenessBonus(rules.DuelConfiguration, rates, player.Safeness) : 0f;
        float multiplier =
            league == 0 ? rules.EliteLeagues[LeagueLadder.FindEliteTier(rules, cups)].RewardMultiplier : rates.RewardMultiplier;
        int perSector = (int)MathF.Ceiling(rules.DuelConfiguration.ResourcePointsPerSector * multiplier);
        return new DuelRewards(
            outcome,
            newCups - cups,
            hasWon ? DrawTickets(rules, chance) : 0,
            NoBox,
            hasFinished ? rules.DuelParticipationXP : 0,
            (int)MathF.Round(bonus * multiplier),
            [.. own.Sectors.Zip(rival.Sectors, IsWon).Select(isWon => isWon ? perSector : 0)]
        );

        // A rival's time of 0 means that the rival hasn't finished the sector yet. The player then wins the sector only after finishing the race or
        // breaking down, because the server has usually waited for the rival by then. In all other cases, the rival may still set a faster time.
        bool IsWon(long own, long rival) => own > 0 && (rival == 0 ? hasWaited : rival < 0 || rival > own);
    }

    private static float GetSafenessBonus(DuelConfiguration limits, DuelLeague rates, float safeness)
    {
        if (safeness < limits.BadRaceSafenessThreshold)
            return rates.DuelBadRaceSafenessResourcePointsBonus;
        if (safeness < limits.GoodRaceSafenessThreshold)
            return rates.DuelMediumRaceSafenessResourcePointsBonus;
        return rates.DuelGoodRaceSafenessResourcePointsBonus;
    }

    /// <summary>Returns the research points that watching an advert adds.</summary>
    /// <param name="part">Fraction by which the research points grow.</param>
    public DuelRewards Boost(float part) =>
        new(0, 0, 0, NoBox, 0, (int)(BonusPoints * part), Array.ConvertAll(SectorPoints, points => (int)(points * part)));

    /// <summary>Adds the rewards to the player's stored data. The game updates its own copy when it receives the result.</summary>
    public void Apply(DuelRules rules, PlayerChange player)
    {
        JsonObject ranking = GetOrAddObject(player.Data, Keys.Player.Ranking);
        JsonObject wallet = GetOrAddObject(player.Data, Keys.Player.Wallet);
        int cups = Number(ranking, Keys.Ranking.CupsPoints) + Cups;
        int streak = Number(ranking, Keys.Ranking.WinLoseStreak);
        ranking[Keys.Ranking.CupsPoints.Value] = cups;
        ranking[Keys.Ranking.MaxCupsPoints.Value] = Math.Max(cups, Number(ranking, Keys.Ranking.MaxCupsPoints));
        ranking[Keys.Ranking.PreviousDeltaCupsPoints.Value] = Cups;
        Add(ranking, Keys.Ranking.MatchsCount, 1);
        Add(GetOrAddObject(player.Data, Keys.Player.MissionsProfile), Keys.Missions.PersistentMissionFinishedRaces, 1);
        if (Outcome > 0)
            Add(ranking, Keys.Ranking.DuelsWon, 1);
        if (Outcome != 0)
            ranking[Keys.Ranking.WinLoseStreak.Value] = Outcome > 0 ? Math.Max(streak, 0) + 1 : Math.Min(streak, 0) - 1;
        Add(wallet, Keys.Wallet.KivoTickets, Tickets);
        Add(wallet, Keys.Wallet.XP, Experience);
        Add(wallet, Keys.Wallet.ResourcePoints, ResearchPoints);
        LeagueLadder.UpdateLeague(rules, player, ranking, cups);

        // A watched advert becomes available again after a number of duels.
        JsonObject ads = GetOrAddObject(player.Data, Keys.Player.AdsProfile);
        foreach (Server.Parameter key in new[] { Keys.Ads.MainMenuAd, Keys.Ads.BoostDuelRewardsAd })
            if (ads[key.Value] is JsonObject ad && Number(ad, Keys.DuelsCount) > 0)
                Add(ad, Keys.DuelsCount, -1);
    }

    internal static JsonObject GetOrAddObject(JsonObject owner, Server.Parameter key)
    {
        if (owner[key.Value] is not JsonObject part)
        {
            part = [];
            owner[key.Value] = part;
        }
        return part;
    }

    internal static int Number(JsonObject owner, Server.Parameter key) => JsonValues.Int(owner[key.Value]);

    /// <summary>Adds an amount to a value, and limits the result to the range of an integer.</summary>
    internal static void Add(JsonObject owner, Server.Parameter key, int amount) =>
        owner[key.Value] = (int)Math.Clamp((long)Number(owner, key) + amount, int.MinValue, int.MaxValue);

    private static float Lerp(float from, float to, float part) => from + (to - from) * part;

    private static int DrawTickets(DuelRules rules, Random chance)
    {
        float drawn = chance.NextSingle();
        IReadOnlyList<float> sums = rules.DuelConfiguration.KivoTicketsCumulativeProbabilities;
        for (int tickets = 0; tickets < sums.Count; tickets++)
            if (drawn < sums[tickets])
                return tickets;
        return 0;
    }
}
