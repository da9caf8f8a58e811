using Zorvik.Assets.Series;
using Zorvik.Common;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>Makes the rewards that the services send after a competition or a season on the world map.</summary>
internal static class LeagueResults
{
    public static RewardListEvent EndCompetition(int id = SeriesIds.MapRankedContests, bool isLocal = false)
    {
        (string Name, string Country, double Points)[] best =
        [
            ("Nightingale", "GB", 92),
            ("Mireille Daval", "FR", 85),
            ("Aiko Harukawa", "JP", 71),
        ];
        var winners = new JSONArray(
            best.Select(
                static (each, i) =>
                    new JSONClass
                    {
                        [Keys.Rank.Value] = i + 1,
                        [Keys.PlayerNickname.Value] = each.Name,
                        [Keys.LogAuthLogin.Value] = $"{i}",
                        [Keys.Image.Value] = false,
                        [Keys.FlagCountryCode.Value] = each.Country,
                        [Keys.Points.Value] = each.Points,
                        [Keys.Vehicle.Value] = new QuorProfile.QuorVehicleProfile
                        {
                            ModelDescUniqueID = SeriesIds.Cars + SeriesIds.CarsPerTeam * (i + 1),
                        }.ToJSONString(ignoreDirty: true),
                    }
            )
        );
        return Read(
            new RewardListEvent(),
            RewardDeliveryType.Final,
            90,
            1,
            new JSONClass
            {
                [Keys.Event.Value] = id,
                [Keys.Rank.Value] = 4,
                [Keys.League.Value] = "Rookie",
                [Keys.Points.Value] = 68,
                [Keys.Winners.Value] = winners,
                [Keys.IsRewardLocal.Value] = isLocal,
            }
        );
    }

    public static RewardListLeague EndSeason(string from, string to, int points) =>
        Read(
            new RewardListLeague(),
            RewardDeliveryType.League,
            200,
            2,
            new JSONClass
            {
                [Keys.Points.Value] = points,
                [Keys.League.Value] = to,
                [Keys.PreviousLeague.Value] = from,
                [Keys.Rank.Value] = 4,
                [Keys.StartDate.Value] = "14-12-2026 00:00:00.000",
                [Keys.EndDate.Value] = "21-12-2026 00:00:00.000",
                [Keys.LegendPoints.Value] = 1240,
                [Keys.EarnedLegendPoints.Value] = points,
                [Keys.PreviousSeasonPoints.Value] = 388,
            }
        );

    private static T Read<T>(T list, RewardDeliveryType type, int points, int tickets, JSONClass more)
        where T : RewardList
    {
        more[Keys.UID.Value] = (int)type;
        more[Keys.RewardDeliveryType.Value] = type.ToString();
        more[Keys.Rewards.Value] = Reward.ListToJSONArray(
            [new(Consumable.ResourcePoint, points), new(Consumable.KivoTicket, tickets)],
            ignoreEmpty: true
        );
        if (!list.SetFromJSON(more))
            throw new InvalidDataException($"Invalid reward: {more}");
        return list;
    }
}
