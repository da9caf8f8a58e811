/// <summary>Whose turn it is.</summary>
public enum ChallengeState
{
    Pending = 0,
    SenderTurn = 1,
    ReceiverTurn = 2,
    Finished = 3,
    Cancelled = 4,
}

/// <summary>How the services took a new challenge.</summary>
public enum CreationStatus
{
    Success = 0,
    Failure = 1,
    AlreadyExists = 2,
}

/// <summary>A challenge between two of the framework's earlier players, who drive the same races in turn.</summary>
public sealed class QuorChallengeProfile
{
    public ChallengeState State { get; set; }

    // Logins.
    public string Sender { get; set; } = "";
    public string Receiver { get; set; } = "";
    public string SenderNickname { get; set; } = "";
    public string ReceiverNickname { get; set; } = "";
    public int RoundLeft { get; set; }
    public List<int> RacesUIDs { get; } = [];
}
