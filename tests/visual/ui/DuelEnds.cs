/*
 * Puts the end panel of a duel into one state per scene, ready for a screenshot. Show creates the
 * race mode, clones a result screen, opens its panel and calls End, where a scene passes sector
 * times and rewards to Finish. Finish stores them in a rewards holder, marks the duel as finished,
 * and then starts the presenters and the results panel. The race mode and the panel both get that
 * same holder, so they agree on the winner.
 */
using Zorvik.Assets.Screens;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Visual;

/// <summary>Base class of the scenes that show a race's result screen.</summary>
public abstract class RaceEnd : GameScreen
{
    /// <summary>Destroys the result screen and the race that <see cref="GameScreen.Show"/> has created.</summary>
    internal static void Leave()
    {
        // The array is complete before the loop starts, so both lookups run before anything is
        // destroyed. Both objects must exist when this is called.
        foreach (Component part in new Component[] { Scenes.FindComponent<KivoRaceModeUI>()!, Scenes.FindComponent<IKivoRaceMode>()! })
            EngineObject.DestroyNow(part.SceneObject);
    }
}

/// <summary>
/// The end of a duel, from the rewards to the exit buttons. Sector times are in seconds: 0 if the driver hasn't finished the sector yet, -1 if they
/// never will.
/// </summary>
public abstract class DuelEnd : RaceEnd
{
    private readonly DuelRewardsHolder _rewards = new();

    /// <summary>
    /// Scenes that show an earlier moment override this, such as DuelBox with 3.6.
    /// </summary>
    public override float ScreenshotTime => 12f;

    /// <summary>
    /// Null until Show has run, as is Panel. Both are set by the time End is called.
    /// </summary>
    protected DuelRaceMode Duel { get; private set; } = null!;
    protected DuelEndRacePanel Panel { get; private set; } = null!;

    protected sealed override void Show()
    {
        Duel = new SceneObject("Duel").AddComponent<DuelRaceMode>();
        // The screen is made under a switched-off object, and the scene works with its clone.
        var asleep = new SceneObject("Template");
        asleep.SetActive(false);
        SceneObject end = EngineObject.Clone(DuelResultScreen.Make(asleep));
        Panel = (DuelEndRacePanel)end.GetComponent<KivoRaceModeUI>()!.EndRacePanel;
        Panel.Initialize(Duel);
        // Opens as a completed race in all scenes. Finish sets the real state on the duel
        // afterwards.
        Panel.Show(FinishState.RaceComplete);
        End();
    }

    protected abstract void End();

    protected void Finish(
        float[] own,
        float[] rival,
        int cups,
        int tickets,
        int bonus,
        FinishState state = FinishState.RaceComplete,
        PartRarity box = PartRarity.None
    )
    {
        // Both arrays hold one time per sector in the same order. The rival's must be at least as
        // long as the player's, whose length sets the loop.
        for (int i = 0; i < own.Length; i++)
        {
            _rewards.SectorTicksReceived(isPlayer: true, i, Ticks(own[i]));
            _rewards.SectorTicksReceived(isPlayer: false, i, Ticks(rival[i]));
        }
        _rewards.ChronoTicksReceived(isPlayer: true, Ticks(Sum(own)));
        _rewards.ChronoTicksReceived(isPlayer: false, Ticks(Sum(rival)));
        _rewards.MainQuestRewardsReceived(cups, tickets, box, state, xp: 30, bonus);
        // The state and the flag are set before the update, so code that reacts to the results
        // finds a finished duel.
        Duel.FinishState = state;
        Duel.IsFinished = true;
        Duel.ResultsUpdated(_rewards);
        var other = new KivoPublicPlayerProfile();
        other.SetFromJSON(Describe("Wolfgang Brandstetter", 2511, 0.34f, 29035, 88, 25633, "DE"));
        Panel._playerPresenter.Initialize(KivoPlayerProfile.Current);
        Panel._rivalPresenter.Initialize(other);
        // The player's place comes first, then the rival's. Without a winner both are 1.
        Panel._resultsPanel.Initialize(
            _rewards.IsOpponentWinner ? 2 : 1,
            _rewards.IsPlayerWinner ? 2 : 1,
            _rewards,
            state == FinishState.RaceComplete ? 0.8f : -1f
        );
    }

    /// <summary>
    /// The smallest time decides: [29, -1, -1] gives -1, [28.9, 0, 0] gives 0, and [28.41, 33.2,
    /// 24.96] gives 86.57. With both -1 and 0 present, -1 wins. An empty array throws in Min.
    /// </summary>
    private static float Sum(float[] sectors) =>
        sectors.Min() switch
        {
            0f => 0f,
            < 0f => -1f,
            _ => sectors.Sum(),
        };

    /// <summary>
    /// A second has 10,000,000 ticks, so -1 becomes -10,000,000 and 0 stays 0. The product is a
    /// float, accurate to a few microseconds at these times.
    /// </summary>
    private static long Ticks(float seconds) => (long)(seconds * TimeSpan.TicksPerSecond);
}

internal sealed class DuelVictory : DuelEnd
{
    public override string Shows => "the rewards for a won duel";
    public override float ScreenshotTime => 2.4f;

    /// <summary>
    /// The player wins with 86.57 against 87.7 seconds although the rival is faster in the second
    /// sector.
    /// </summary>
    protected override void End() => Finish([28.41f, 33.2f, 24.96f], [28.9f, 32.7f, 26.1f], cups: 27, tickets: 2, bonus: 12);
}

internal sealed class DuelBox : DuelEnd
{
    public override string Shows => "an epic box as the reward for a duel";
    public override float ScreenshotTime => 3.6f;

    protected override void End() =>
        Finish([28.41f, 33.2f, 24.96f], [28.9f, 32.7f, 26.1f], cups: 27, tickets: 0, bonus: 12, box: PartRarity.Epic);
}

internal sealed class DuelWon : DuelEnd
{
    public override string Shows => "the results of a won duel";

    protected override void End() => Finish([28.41f, 33.2f, 24.96f], [28.9f, 32.7f, 26.1f], cups: 27, tickets: 0, bonus: 12);
}

internal sealed class DuelCars : DuelEnd
{
    public override string Shows => "the strengths of both cars after a duel";

    protected override void End()
    {
        Finish([28.41f, 33.2f, 24.96f], [28.9f, 32.7f, 26.1f], cups: 27, tickets: 0, bonus: 12);
        // Goes the way a player would: leave the rewards, end the reveal, then switch the view of
        // the results.
        Panel._rewardPanel.ContinueButtonClick();
        Panel._resultsPanel.SkipReveal();
        Panel._resultsPanel.OnToggleResults();
        var cars = Panel.GetComponentInChildren<PerformanceGraphsPanel>(includeInactive: true)!;
        (IStatUI[] Shown, RuntimePerformanceStats Stats)[] rivals =
        [
            ([cars._playerSpiderGraph, cars._playerIPDisplay], new(210, 140, 90, 180, 120, 0)),
            ([cars._opponentSpiderGraph, cars._opponentIPDisplay], new(120, 150, 190, 80, 160, 0)),
        ];
        foreach ((IStatUI[] shown, RuntimePerformanceStats stats) in rivals)
        {
            foreach (IStatUI each in shown)
            {
                // Init comes before the values, and a duration of 0 leaves no animation to wait
                // for.
                each.Init();
                each.ApplyBaseStats(stats, duration: 0f);
            }
        }
    }
}

internal sealed class DuelLost : DuelEnd
{
    public override string Shows => "the results of a clearly lost duel";

    /// <summary>
    /// The player is slower in all three sectors: 104.75 against 87.7 seconds in total.
    /// </summary>
    protected override void End() => Finish([31.5f, 45.25f, 28f], [28.9f, 32.7f, 26.1f], cups: -19, tickets: 0, bonus: 4);
}

internal sealed class DuelGivenUp : DuelEnd
{
    public override string Shows => "the results of a duel that the player gave up in the second sector";

    protected override void End() =>
        Finish([29f, -1f, -1f], [28.9f, 32.7f, 26.1f], cups: -24, tickets: 0, bonus: 0, FinishState.PlayerGaveUp);
}

internal sealed class DuelWreck : DuelEnd
{
    public override string Shows => "the message after the player has lost a wheel in a duel";
    public override float ScreenshotTime => 2.4f;

    /// <summary>
    /// Takes the same numbers as DuelGivenUp, so the state alone makes the message differ.
    /// </summary>
    protected override void End() => Finish([29f, -1f, -1f], [28.9f, 32.7f, 26.1f], cups: -24, tickets: 0, bonus: 0, FinishState.CarBroken);
}

internal sealed class DuelAhead : DuelEnd
{
    public override string Shows => "the results of a duel in which the rival is still driving";

    /// <summary>
    /// The rival's zeros make their total 0 as well, which means not finished.
    /// </summary>
    protected override void End() => Finish([28.41f, 33.2f, 24.96f], [28.9f, 0f, 0f], cups: 22, tickets: 0, bonus: 12);
}

internal sealed class DuelWaiting : DuelEnd
{
    public override string Shows => "a duel without results yet, which the player can leave";

    /// <summary>
    /// Without a call to Finish, the duel isn't marked as finished and gets no results.
    /// </summary>
    protected override void End() { }
}
