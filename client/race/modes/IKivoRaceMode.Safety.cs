using Vehicle;
using Zorvik.Network;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

// The players' safety ratings, and lost connections. In a duel each game sends its player's rating to the other game.
public abstract partial class IKivoRaceMode
{
    private readonly KivoSafetyRatingMessage _safetyRatingMessage = new(isTemporary: false);

    protected override void HandleClientPlayerMessage(ClientPlayerMessage message)
    {
        base.HandleClientPlayerMessage(message);
        if (message.ClientPlayerMessageType == (byte)KivoClientPlayerMessageType.SafetyRating)
        {
            if (RivalRacer?.GetBehaviourAnalyzer<SafetyRating>() is not { } rating)
                return;
            _safetyRatingMessage.Set(message);
            rating.Set(_safetyRatingMessage);
        }
        // Results from another player's game are ignored, because that player mustn't be able to end this race.
        else if (message.ClientPlayerMessageType == (byte)KivoClientPlayerMessageType.LeaderBoard)
            Logger.LogWarning(GetType().Name, "Another player sent a leader board during the race.");
    }

    /// <summary>
    /// Called when another game hasn't sent a car's motion for too long. If a player drives that car, the race continues without the other players.
    /// </summary>
    /// <param name="dataInMilliseconds">Not used here.</param>
    public void NetworkError(int clientId, int causeId, int dataInMilliseconds)
    {
        if (IsPlayedBy(MainRacer, clientId) || IsPlayedBy(RivalRacer, clientId))
            SyncMultiplayerManager.Instance.TryDisconnect();
    }

    private static bool IsPlayedBy(Racer? racer, int clientId) =>
        racer is { Pilot.IsHuman: true, Actor: { HasDynamics: true } car }
        && DynamicsManager.Instance.TryGetClientPlayer(car.Dynamics) is { } player
        && player.Id == clientId;

    private void WatchPlayer(bool isWatched)
    {
        if (MainRacer?.GetBehaviourAnalyzer<SafetyRating>() is not { } rating)
            return;
        rating.RacePenaltyEventHandler -= HandleRacePenaltyEvent;
        if (isWatched)
            rating.RacePenaltyEventHandler += HandleRacePenaltyEvent;
    }

    private void HandleRacePenaltyEvent(SafetyRating sender, RacePenaltyType racePenaltyType, float racePenalty, float totalRacePenalty)
    {
        if (MainRacer?.Actor is not { HasDynamics: true } car)
            return;
        if (DynamicsManager.Instance.TryGetClientPlayer(car.Dynamics) is not { } player)
            return;
        _safetyRatingMessage.RacePenaltyType = racePenaltyType;
        _safetyRatingMessage.RacePenalty = racePenalty;
        _safetyRatingMessage.TotalRacePenalty = totalRacePenalty;
        _safetyRatingMessage.SafetyRatingValue = sender.SafetyRatingValue;
        player.SendMessage(_safetyRatingMessage);
    }
}
