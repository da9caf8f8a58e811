using Network;

// Challenges between players. Both players pay a stake to the services, and the winner gets both stakes.
public partial class QuorPlayerProfile
{
    private Listeners<Action<bool>> _challengesUpdatedEvent;

    /// <summary>Raised when the challenges were read. The value is true if all of them were valid.</summary>
    public event Action<bool> ChallengesUpdatedEvent
    {
        add => _challengesUpdatedEvent.Add(value);
        remove => _challengesUpdatedEvent.Remove(value);
    }

    public List<QuorChallengeProfile> Challenges { get; set; } = [];

    /// <summary>Reads the player's challenges, which replace the previous ones. Unreadable ones are skipped.</summary>
    public bool SetChallengesFromJSON(JSONArray? challengesJson)
    {
        if (challengesJson is null)
            return false;
        bool areRead = true;
        Challenges.Clear();
        _haveListsChanged = true;
        foreach (JSONNode? node in challengesJson)
        {
            if (node is null)
                LogError($"Challenges json is wrong : {challengesJson}");
            var challenge = new QuorChallengeProfile();
            if (node is not null && challenge.SetFromJSON(node))
                Challenges.Add(challenge);
            else
                areRead = false;
        }
        _challengesUpdatedEvent.Alive?.Invoke(areRead);
        return areRead;
    }

    /// <summary>Adds a challenge, and deducts its stake from the player's balance.</summary>
    public void _AddChallenge(QuorChallengeProfile challenge)
    {
        if (ContainsChallenge(challenge))
        {
            LogError("Cannot add an existing challenge to profile.");
            return;
        }
        if (challenge.Amount < 0)
        {
            LogError($"The stake in challenge {challenge.UniqueID} is negative");
            return;
        }
        if (challenge.Currency is Consumable.ResourcePoint or Consumable.KivoTicket)
        {
            WalletProfile wallet = (GameManager.TryGetInstance?.PlayerProfile ?? this).WalletProfile;
            wallet.ApplyAdditiveCurrency(challenge.Currency, -challenge.Amount, CurrencyProvider.Challenge, silent: false);
        }
        else
            LogError($"Cannot use currency of type {challenge.Currency} in challenge{challenge.UniqueID}");
        Challenges.Add(challenge);
        _haveListsChanged = true;
    }

    public bool ContainsChallenge(QuorChallengeProfile challenge) => ContainsChallenge(challenge.UniqueID, challenge.Instance);

    public bool ContainsChallenge(int challengeId, string instance) =>
        Challenges.Exists(each => each.UniqueID == challengeId && each.Instance == instance);

    public QuorChallengeProfile? GetSimilarChallenge(QuorChallengeProfile challenge) =>
        Challenges.Find(each => each.IsSimilarTo(challenge));

    public bool HasChallengeWithOpponent(string opponentLogin) => Challenges.Exists(challenge => challenge.Receiver == opponentLogin);

    public QuorChallengeProfile[] GetAllChallengesByRace(int raceUniqueId) =>
        [.. Challenges.Where(challenge => challenge.ContainsRace(raceUniqueId))];

    public int ComputeNumberOfChallengesOnRace(int raceUniqueId) => GetAllChallengesByRace(raceUniqueId).Length;

    public int ComputeNumberOfPlayableChallengesOnRace(int raceUniqueId) =>
        GetAllChallengesByRace(raceUniqueId).Count(ChallengeTools.IsPlayerTurn);

    public string ChallengesToString() => $"Challenges\n{string.Concat(Challenges)}";

    /// <summary>
    /// Returns the instance for which the player is registered, or an empty text if there is none. An instance is one occurrence of a repeated event
    /// or challenge.
    /// </summary>
    public string GetInstanceFromEvent(int eventId)
    {
        MapProfile.TryGetInstanceFromEvent(eventId, out string instance);
        return string.IsNullOrWhiteSpace(instance)
            ? Challenges.Find(challenge => challenge.UniqueID == eventId && challenge.IsRegistered)?.Instance ?? instance
            : instance;
    }

    public bool SetAvailableEventsFromJSON(JSONNode? json) => MapProfile.SetFromJSON(json);
}
