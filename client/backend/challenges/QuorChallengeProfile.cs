using System.Globalization;
using Social;
using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>A challenge between two players, who drive the same races of the world map in turn.</summary>
public sealed class QuorChallengeProfile : QuorEventProfile, ISavable, IRaceEvent
{
    private const int DefaultRounds = 3;

    private static readonly string[] _requiredKeys =
    [
        Keys.UID.Value,
        Keys.Instance.Value,
        Keys.State.Value,
        Keys.Sender.Value,
        Keys.SenderNickname.Value,
        Keys.Receiver.Value,
        Keys.ReceiverNickname.Value,
        Keys.RoundCount.Value,
        Keys.RoundLeft.Value,
        Keys.Currency.Value,
        Keys.Amount.Value,
        Keys.Races.Value,
        Keys.EndDate.Value,
    ];

    private ChallengeState _state;
    private int _roundLeft = DefaultRounds;

    /// <summary>The state of a challenge, including whose turn it is.</summary>
    public enum ChallengeState
    {
        Pending = 0,
        SenderTurn = 1,
        ReceiverTurn = 2,
        Finished = 3,
        Cancelled = 4,
    }

    /// <summary>The result of creating a challenge.</summary>
    public enum CreationStatus
    {
        Success = 0,
        Failure = 1,
        AlreadyExists = 2,
    }

    public QuorChallengeProfile() { }

    /// <summary>Creates a new challenge, which is open for a day.</summary>
    /// <param name="bet">In resource points.</param>
    public QuorChallengeProfile(
        string senderLogin,
        string senderNickname,
        string receiverLogin,
        string receiverNickname,
        SocialType receiverSocialApi,
        List<int> races,
        int turnCount,
        int bet
    )
    {
        Sender = senderLogin;
        SenderNickname = senderNickname;
        Receiver = receiverLogin;
        ReceiverNickname = receiverNickname;
        ReceiverSocialApi = receiverSocialApi;
        RacesUIDs = races;
        RoundCount = turnCount;
        _roundLeft = turnCount;
        Amount = bet;
        StartDate = ZorvikTime.UtcNow;
        EndDate = StartDate.AddDays(1);
        IsRegistered = true;
    }

    public ChallengeState State
    {
        get => _state;
        set => Change(ref _state, value);
    }

    // `Sender` and `Receiver` are public IDs, which are also the players' logins in the career.
    public string Sender { get; set; } = "";
    public string Receiver { get; set; } = "";
    public string SenderNickname { get; set; } = "";
    public string ReceiverNickname { get; set; } = "";

    /// <summary>The social network in which the challenged player was found.</summary>
    public SocialType ReceiverSocialApi { get; set; }
    public List<int> RacesUIDs { get; set; } = [];
    public int RoundCount { get; set; } = DefaultRounds;
    public int RoundLeft
    {
        get => _roundLeft;
        set => Change(ref _roundLeft, value);
    }

    // The stake.
    public Consumable Currency { get; set; }
    public int Amount { get; set; }

    // All cars are allowed.
    public VehicleClassList VehicleClasses => new();
    public VehicleSubClassList VehicleSubClasses => new();
    public List<int> VehicleDescriptions => [];
    public int OpponentsMinIP => 0;
    public int OpponentsMaxIP => int.MaxValue;
    public bool IsTutorial => false;

    public bool ContainsRace(int raceUniqueID) => RacesUIDs.Contains(raceUniqueID);

    /// <summary>Returns whether the players, races, rounds and stake are the same.</summary>
    public bool IsSimilarTo(QuorChallengeProfile other) =>
        RacesUIDs.SequenceEqual(other.RacesUIDs)
        && (Sender, Receiver, RoundCount, Currency, Amount)
            == (other.Sender, other.Receiver, other.RoundCount, other.Currency, other.Amount);

    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.UID.Value] = JSONNode.Text(UniqueID),
            [Keys.Instance.Value] = Instance,
            [Keys.State.Value] = State.ToString(),
            [Keys.Sender.Value] = Sender,
            [Keys.SenderNickname.Value] = SenderNickname,
            [Keys.Receiver.Value] = Receiver,
            [Keys.ReceiverNickname.Value] = ReceiverNickname,
            [Keys.ReceiverSocialApi.Value] = ReceiverSocialApi.ToString(),
            [Keys.RoundCount.Value] = JSONNode.Text(RoundCount),
            [Keys.RoundLeft.Value] = JSONNode.Text(RoundLeft),
            [Keys.Currency.Value] = Currency.ToString(),
            [Keys.Amount.Value] = JSONNode.Text(Amount),
            [Keys.Races.Value] = new JSONArray(RacesUIDs.Select(JSONNode.Text)),
        };

    /// <summary>Reads the challenge. Incomplete data changes nothing.</summary>
    public override bool SetFromJSON(JSONNode? json)
    {
        if (json is null || !Array.TrueForAll(_requiredKeys, json.HasKey))
        {
            Logger.LogError(nameof(QuorChallengeProfile), "Malformed Challenge JSON");
            return false;
        }
        if (!TryRead(json[Keys.State.Value], out ChallengeState state) || !TryRead(json[Keys.Currency.Value], out Consumable currency))
            return false;
        UniqueID = json[Keys.UID.Value].AsInt;
        Instance = json[Keys.Instance.Value].AsText;
        _state = state;
        Sender = json[Keys.Sender.Value].AsText;
        SenderNickname = json[Keys.SenderNickname.Value].AsText;
        Receiver = json[Keys.Receiver.Value].AsText;
        ReceiverNickname = json[Keys.ReceiverNickname.Value].AsText;
        ReceiverSocialApi = SocialType.Dunvik;
        RoundCount = json[Keys.RoundCount.Value].AsInt;
        _roundLeft = json[Keys.RoundLeft.Value].AsInt;
        Currency = currency;
        Amount = json[Keys.Amount.Value].AsInt;
        EndDate = ReadDate(json[Keys.EndDate.Value]);
        // The services send objects, a saved challenge contains the IDs.
        RacesUIDs = [.. json[Keys.Races.Value].AsArray.Select(static race => (race is JSONClass ? race[Keys.Race.Value] : race).AsInt)];
        IsRegistered = true;
        return true;
    }

    /// <summary>Writes the challenge to the savegame, including the end date.</summary>
    public JSONNode SaveToJSON(Savegame.Param? param)
    {
        JSONNode saved = ToJSONString(ignoreDirty: true);
        saved[Keys.EndDate.Value] = EndDate.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture);
        return saved;
    }

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => SetFromJSON(json);

    public override string ToString() =>
        $"""
            Challenge({Instance})
            From {Sender} to {Receiver}({ReceiverSocialApi})
            On [{string.Concat(RacesUIDs.Select(static race => $"{race},"))}]
            For {Amount} {Currency}s
            {RoundLeft} turns left over {RoundCount}
            Ends at {EndDate:d}
            """;

    private static bool TryRead<T>(JSONNode? name, out T member)
        where T : struct, Enum
    {
        return Enum.TryParse(name.AsText, ignoreCase: true, out member) && Enum.IsDefined(member);
    }
}
