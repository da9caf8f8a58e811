/*
 * Plays the first minutes of a new player through launches, kills and lost connections, and checks
 * that the player ends up in a lesson duel. The usual path runs from Launch to the EULA, then
 * through "Accept" to the duel. The tests drive it with a simulated device and wait for game modes
 * or messages between the steps.
 */
using Database;
using MessageBoard;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Race;
using Zorvik.Network;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Tutorial;

/// <summary>New players return to a lesson that was interrupted.</summary>
public sealed class BrokenLessonTests : ShippedGameTest
{
    private bool _isHostOlder;

    /// <summary>On an older host, the lessons have the race IDs of single races.</summary>
    protected override GameRules Rules =>
        !_isHostOlder
            ? base.Rules
            : base.Rules with
            {
                Duels = base.Rules.Duels! with
                {
                    // The old ID is discarded and the position in the list is used: lesson 0
                    // becomes SingleRaces + 0, lesson 1 becomes SingleRaces + 1.
                    OnBoardingRaces = [.. base.Rules.Duels.OnBoardingRaces.Select(static (_, lesson) => SeriesIds.SingleRaces + lesson)],
                },
            };

    [Fact]
    public void InterruptedLessonRestartsAfterReconnecting()
    {
        OneDevice hand = new("keys");
        Launch();
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        // Killed before the terms are accepted, so the next launch has to show them again.
        Kill();
        Launch();
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        hand.Choose("Accept");
        StepFrames(20);
        // Killed after accepting, so the next launch must skip the terms and go to the duel.
        Kill();
        Launch();
        AwaitMode(DunvikGameModes.Duel);
        StepFrames(30);
        Kill();
        Launch();
        AwaitMode(DunvikGameModes.Duel);
        // Kept for comparison: the restarted lesson is a duel too, so waiting for the mode alone
        // would succeed at once with the interrupted race.
        var duel = (DuelRaceMode)Manager.CurrentGameMode!;
        Await(() => duel.IsRaceStarted, "the start");
        StepFrames(300);
        // The services stop in the middle of the lesson.
        IsNetworkCut = true;
        StopServices();
        StepFrames(600);
        IsNetworkCut = false;
        StartServices();
        // The player is notified, and the lesson restarts.
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the message about the connection");
        StepFrames(40);
        hand.Choose("Reconnect");
        Await(() => Manager.CurrentGameMode != duel, "the end of the race");
        AwaitMode(DunvikGameModes.Duel);
        ClearErrors();
    }

    [Fact]
    public void FirstLessonStartsWhenTheConnectionReturns()
    {
        OneDevice hand = new("keys");
        Launch();
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        IsNetworkCut = true;
        hand.Choose("Accept");
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is not null, "the message about the connection");
        IsNetworkCut = false;
        // No key is pressed after the connection returns; the game must go on by itself.
        AwaitMode(DunvikGameModes.Duel);
        ClearErrors();
    }

    [Fact]
    public void FirstLessonStartsAsADuelOnAnOlderHost()
    {
        // Rules depends on this flag, so it is set before Launch.
        _isHostOlder = true;
        OneDevice hand = new("keys");
        Launch();
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        hand.Choose("Accept");
        AwaitMode(DunvikGameModes.Duel);
        Assert.Equal(
            DatabaseManager.Instance.GetCatalog<KivoGameSettingsCatalog>()!.Description!.KivoOnBoardingSettings.GetOnBoardingRaceUID(0),
            ((KivoRace)((DuelRaceMode)Manager.CurrentGameMode!).RaceModeData!.Race!).UniqueID
        );
    }
}
