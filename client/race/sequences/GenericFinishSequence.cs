/*
 * Closes a race in two steps. Initialize stores the result and, for a completed challenge, submits
 * the player's time; StartSequence then passes the stored result to the race mode, so it has to
 * come second. Only a completed race goes on to the replay.
 */
using Network;
using RaceData;
using Vehicle;

/// <summary>Ends the race and disables the players' controls.</summary>
public class GenericFinishSequence<TMode, TSettings> : GenericRaceModeSequence<TMode, TSettings>, IFinishSequence
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    public override RaceModeSequence SequenceType => RaceModeSequence.Finish;
    public virtual FinishState FinishState { get; private set; }

    public virtual void Initialize(FinishState state)
    {
        FinishState = state;
        if (
            state != FinishState.RaceComplete
            || RaceMode?.RaceModeData is not { Modifier: RaceModeModifier.Challenge, Challenge: { } challenge } data
        )
            return;
        // The time comes from the first player vehicle; without one nothing is submitted and the
        // challenge stays open.
        if (VehicleManager.Instance.PlayerVehicles is not [{ } player, ..])
            return;
        // A best time of 0 means that none has been set. With 0 and a race time of 95 the result
        // is 95; with 90 and 95 it is 90.
        float seconds = player.BestTime == 0f ? player.RaceTime : MathF.Min(player.BestTime, player.RaceTime);
        Zorvik.Race.CareerRuns.SendChallengeTurn(RaceMode, seconds);
        ChallengeTools.FinishRace(challenge, seconds);
        // Repeats of the race don't count, because it's the opponent's turn now.
        data.Challenge = null;
    }

    public override void StartSequence()
    {
        RaceMode!.FinishState = FinishState;
        RaceMode.FinishRace(FinishState);
        foreach (Racer racer in RaceMode.RetrieveRacers(ActorType.RacePlayer))
            racer.CurrentGameController?.EnableController(false);
        RaceMode.IsFinished = true;
        if (FinishState == FinishState.RaceComplete)
            PushNextSequence();
    }

    public virtual void PushNextSequence()
    {
        // If the race mode has no replay sequence, this one simply stays in place.
        if (RaceMode!.GetSequence(RaceModeSequence.Replay) is { } replay)
            SelfPushSequence(replay);
    }
}
