namespace Zorvik.Servers;

// What the database contains.
public sealed partial class BackendDatabase
{
    private const string Indexes = """
        CREATE INDEX IF NOT EXISTS answers_by_time ON answers (account, given);
        CREATE INDEX IF NOT EXISTS scores_by_points ON scores (board, points);
        """;

    /// <summary>
    /// All tables. Referenced tables come first. To store something new, add a table, or a value to the JSON in a `data` column, but no column:
    /// versions up to 1.3.2 take it for damage, and delete all accounts when a player returns to them. Once that doesn't matter any more, a new column
    /// needs a default value, and `ALTER TABLE` for existing files. A repair drops tables and columns that aren't listed here.
    /// </summary>
    private static readonly Table[] _tables =
    [
        new(
            "accounts",
            [
                "id TEXT",
                "user_name TEXT NOT NULL UNIQUE",
                "password TEXT NOT NULL",
                "is_banned INTEGER NOT NULL DEFAULT 0",
                "failures INTEGER NOT NULL DEFAULT 0",
                "created BIGINT NOT NULL",
                "last_login BIGINT NOT NULL DEFAULT 0",
            ],
            Keys: 1,
            Accounts.IsValidRow,
            IsPermanent: true
        ),
        new(
            "owner",
            ["account TEXT"],
            Keys: 1,
            static row => row is [string { Length: > 0 }],
            "@0 IN (SELECT id FROM accounts) AND NOT EXISTS (SELECT 1 FROM owner)"
        ),
        new(
            "players",
            ["account TEXT REFERENCES accounts (id)", "data TEXT NOT NULL"],
            Keys: 1,
            Players.IsValidRow,
            "@0 IN (SELECT id FROM accounts)",
            IsPermanent: true
        ),
        new(
            "answers",
            ["account TEXT NOT NULL", "request TEXT NOT NULL", "answer TEXT NOT NULL", "given BIGINT NOT NULL"],
            Keys: 2,
            StoredResponses.IsValidRow
        ),
        new(
            "messages",
            ["account TEXT NOT NULL", "number BIGINT NOT NULL", "code TEXT NOT NULL", "data TEXT NOT NULL", "expires BIGINT NOT NULL"],
            Keys: 2,
            PlayerMessages.IsValidRow
        ),
        new("scores", ["board TEXT NOT NULL", "account TEXT NOT NULL", "points BIGINT NOT NULL"], Keys: 2, Boards.IsValidRow),
        new(
            "logins",
            ["user_name TEXT", "password TEXT NOT NULL", "account TEXT NOT NULL"],
            Keys: 1,
            Accounts.IsValidLoginRow,
            "@2 IN (SELECT id FROM accounts)",
            IsPermanent: true
        ),
        new(
            "links",
            ["network TEXT NOT NULL", "member TEXT NOT NULL", "account TEXT NOT NULL"],
            Keys: 2,
            Links.IsValidRow,
            "@2 IN (SELECT id FROM accounts)"
        ),
        new(
            "members",
            [
                "id TEXT",
                "code TEXT NOT NULL UNIQUE",
                "name TEXT NOT NULL",
                "picture TEXT NOT NULL DEFAULT ''",
                "seen BIGINT NOT NULL DEFAULT 0",
            ],
            Keys: 1,
            Club.IsValidRow
        ),
        new("careers", ["account TEXT", "data TEXT NOT NULL"], Keys: 1, Careers.IsValidRow, IsPermanent: true),
        new(
            "runs",
            [
                "event BIGINT NOT NULL",
                "week BIGINT NOT NULL",
                "race BIGINT NOT NULL",
                "account TEXT NOT NULL",
                "seconds DOUBLE PRECISION NOT NULL",
                "info TEXT NOT NULL",
                "ghost TEXT NOT NULL DEFAULT ''",
                "ghost_version BIGINT NOT NULL DEFAULT 0",
            ],
            Keys: 4,
            Runs.IsValidRow,
            IsPermanent: true
        ),
        new(
            "challenges",
            ["id INTEGER", "sender TEXT NOT NULL", "receiver TEXT NOT NULL", "data TEXT NOT NULL", "ends BIGINT NOT NULL"],
            Keys: 1,
            CareerChallenges.IsValidRow
        ),
        new("clock", ["machine BIGINT", "services BIGINT NOT NULL"], Keys: 1, static row => row is [long, long]),
    ];

    /// <param name="Definitions">The columns with their types.</param>
    /// <param name="Keys">Number of leading columns that identify a row.</param>
    /// <param name="Condition">SQL condition for inserting a row. Its values are @0, @1 and so on.</param>
    /// <param name="IsPermanent">Whether a repair always restores missing rows from the backup.</param>
    private sealed record Table(
        string Name,
        string[] Definitions,
        int Keys,
        Func<object[], bool> IsValidRow,
        string Condition = "true",
        bool IsPermanent = false
    )
    {
        /// <summary>The names of all columns, separated by commas.</summary>
        public string Columns { get; } = ListNames(Definitions);

        public string Creation =>
            $"CREATE TABLE IF NOT EXISTS {Name} ({string.Join(", ", Definitions)}, PRIMARY KEY ({ListNames(Definitions.Take(Keys))}))";

        public string KeyOf(object[] row) => string.Join('\n', row.Take(Keys));

        private static string ListNames(IEnumerable<string> definitions) =>
            string.Join(", ", definitions.Select(static column => column.Split(' ')[0]));
    }
}
