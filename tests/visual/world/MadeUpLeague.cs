using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Zorvik.Servers;
using Series = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Visual.World;

/// <summary>Fills the lowest league of the world map with hundreds of players around the local player.</summary>
internal static class MadeUpLeague
{
    private const int Others = 640;
    private const int OwnPoints = 42;

    private static readonly string[] _firstNames =
    [
        "Mira",
        "Tomasz",
        "Aoife",
        "Nils",
        "Carmen",
        "Yusuf",
        "Ingrid",
        "Paolo",
        "Chloé",
        "Dimitri",
        "Ama",
        "Jürgen",
    ];
    private static readonly string[] _lastNames =
    [
        "Lindqvist",
        "Okafor",
        "Berger",
        "Moretti",
        "O'Hara",
        "Castellanos",
        "Nowak",
        "Dubois",
        "Haas",
        "Sørensen",
        "Iyer",
    ];
    private static readonly string[] _rareNames = ["春川 愛子", "W", "Maximiliane von Hohenberg", "<b>Bold</b>", "김민준"];
    private static readonly string[] _flags = ["SE", "PL", "IE", "NO", "ES", "TR", "DE", "IT", "FR", "GR", "GH", "JP", "GB"];

    /// <summary>Adds the players to the services' database. The local player must have joined the league before.</summary>
    public static void Fill(BackendDatabase services, string account)
    {
        CareerRules rules = GameRules.Read(Device.ReadOnlyFolder).GetAreaRules<CareerRules>();
        int week = CareerCalendar.WeekOf(DateTimeOffset.UtcNow);
        string board = CareerLeagues.BoardOf(week, rules.League.Levels[0].Name);
        for (int i = 0; i < Others; i++)
        {
            string id = $"madeup{i:d4}";
            JsonObject player = Players.CreateNew();
            player[Series.Player.Nickname.Value] =
                i % 23 == 5
                    ? _rareNames[i / 23 % _rareNames.Length]
                    : $"{_firstNames[i % _firstNames.Length]} {_lastNames[i * 7 % _lastNames.Length]}";
            player[Series.Player.FlagCountryCode.Value] = _flags[i * 5 % _flags.Length];
            services.Run(
                "INSERT INTO accounts (id, user_name, password, created) VALUES (@id, @name, @key, 0)",
                ("id", id),
                ("name", Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(id)))),
                ("key", $"{new string('0', 32)}:{new string('0', 64)}")
            );
            services.Run("INSERT INTO players (account, data) VALUES (@id, @data)", ("id", id), ("data", player.ToJsonString()));
            // Two thirds of the other players have more points than the local player.
            int points =
                i * 3 < Others * 2 ? OwnPoints + 400 - i * 400 / (Others * 2 / 3) : Math.Max(1, OwnPoints - (i - Others * 2 / 3) / 6);
            Post(id, points);
        }

        // Give the player a run in a competition that hasn't ended. If it had ended, the game would show its result before the league.
        double day = (DateTimeOffset.UtcNow - CareerCalendar.BeginOfWeek(week)).TotalDays;
        CareerContest contest = rules.League.Contests.Find(contest => day < contest.Day + contest.Days)!;
        double seconds = rules.Races[contest.Races[0]].BestSeconds * (1.4 - 0.4 * OwnPoints / 100.0);
        Runs.Store(services, new Run(contest.Id, week, contest.Races[0], account, seconds, [], Ghost: "", GhostVersion: 0));
        Post(account, OwnPoints);

        void Post(string player, int points) =>
            services.Run(
                "INSERT INTO scores (board, account, points) VALUES (@board, @id, @points)",
                ("board", board),
                ("id", player),
                ("points", points)
            );
    }
}
