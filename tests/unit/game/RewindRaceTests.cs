using MessageBoard;
using Vehicle;
using Zorvik.Driving;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.TrackNetwork;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>A single race that the player rewinds for a ticket.</summary>
public sealed class RewindRaceTests : ShippedGameTest
{
    [Fact]
    public void QualifyingHasNoRewind()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(GameManager.DunvikGameModes.MainMenu);
        SingleRaceMode race = BeginSingleRace("PortLanterne", SegmentType.Qualifying);
        Await(() => race.IsRaceStarted, "the start");
        StepFrames(120);
        InputDriver.Tap(Key.Z);
        StepFrames(60);
        Assert.False(Rewind.Instance.IsActive || Scenes.FindComponent<IUIRaceHud>()!._rewindButton!.SceneObject.ActiveInHierarchy);
    }

    [Fact]
    public void PaidRewindContinuesTheRaceFromAnEarlierMoment()
    {
        SingleRaceMode race = StartRaceOn("PortLanterne");
        WalletProfile wallet = KivoPlayerProfile.Current!.WalletProfile;
        Actor player = race.MainRacer!.Actor!;
        var driver = new LineDriver((CarDynamics)player.Dynamics);
        ((CarDynamics)player.Dynamics).Inputs = driver;
        Rewind rewind = Rewind.Instance;
        Drive(4);
        OpenPanel();
        // After a rewind to the start, the rivals wait on the grid. They don't count as stuck.
        rewind.GoTo(0f);
        for (int i = 0; i < 400; i++)
        {
            StepFrames(1);
            Assert.DoesNotContain(race.Racers, static racer => racer.Actor!.Dynamics.BackOnTrackContext.IsActive);
        }
        rewind.CancelRewind();
        Await(() => !rewind.IsActive, "the race");
        Drive(16);
        float way = player.RacingLineDistance;
        float time = player.Dynamics.Time;
        float[] rivals = ReadRivals();

        // Without a ticket, the player sees an offer and can return to the original position.
        OpenPanel();
        rewind.GoTo(0.5f);
        StepFrames(10);
        Assert.True(
            player.RacingLineDistance < way - 50f && player.Dynamics.Time < time - 3f,
            $"{player.RacingLineDistance} of {way} m, {player.Dynamics.Time} of {time} s"
        );
        Assert.All(ReadRivals().Zip(rivals), static rival => Assert.True(rival.First < rival.Second));
        rewind.EndRewind();
        StepFrames(5);
        Assert.True(rewind.IsRewinding && Scenes.FindComponent<UIRewind>()!.ShopPopUp.ActiveInHierarchy);
        rewind.CancelRewind();
        Await(() => !rewind.IsActive, "the race");
        OpenPanel();
        rewind.CancelRewind();
        Await(() => !rewind.IsActive, "the race");
        Assert.InRange(player.RacingLineDistance, way - 5f, way + 60f);

        GSManager.Instance.AddRequest(new GSRewardNewsletterSubscriptionRequest(null));
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current, null));
        Await(() => wallet.KivoTickets > 0f, "tickets");
        float tickets = wallet.KivoTickets;
        // The rewind leads back into the first sector.
        while (race.MainRacer.Progression!.CurrentCheckpointIndex == 0)
            Drive(1);
        // The rewind takes back this penalty, because the player goes back to before it.
        var safety = (SafetyRating)player.Dynamics.BehaviourAnalyzer!;
        float penalties = safety.TotalRacePenalty;
        safety.ForceShortcutPenalty(0.5f, 1f);
        Assert.True(safety.TotalRacePenalty > penalties && player.Dynamics.Engine.MaxPedalPosition < 1f);
        OpenPanel();
        rewind.GoTo(0.4f);
        StepFrames(30);
        float chosen = player.RacingLineDistance;
        InputDriver.Tap(Key.Return);
        StepFrames(3);
        // A paid rewind can't be cancelled before the services respond.
        rewind.CancelRewind();
        Await(() => !rewind.IsActive, "the race from then on");
        Assert.Equal((tickets - 1f, 1), (wallet.KivoTickets, rewind.RewindsConsumedDuringRace));
        Assert.InRange(player.RacingLineDistance, chosen - 5f, chosen + 60f);
        StepFrames(5);
        Assert.Equal(0, race.MainRacer.Progression.CurrentCheckpointIndex);
        ShownRace.AssertTrue(race);
        Assert.True(safety.TotalRacePenalty <= penalties && player.Dynamics.Engine.MaxPedalPosition == 1f);
        Drive(10);
        Assert.True(player.RacingLineDistance > chosen + 100f);

        // A player who has lost a wheel can rewind to before the loss.
        GSManager.Instance.AddRequest(new GSRewardNewsletterSubscriptionRequest(null));
        Await(() => wallet.Rewinds > 0f, "another ticket");
        Transform[] parts =
        [
            .. player.Dynamics.DamageablePartDynamicsByColliders!.Values.Select(static part => part.Transform),
            .. player.Dynamics.GetWheels()!.Select(static wheel => wheel.Transform!),
        ];
        Vector3[] places = [.. parts.Select(static part => part.LocalPosition)];
        player.Dynamics.TryRaiseFxEvent(
            new CollisionEventArgs(player.Dynamics)
            {
                CollisionType = CollisionType.Impact,
                ThisCollider = player.Dynamics.DamageablePartDynamicsByColliders!.Keys.First(),
                WallMaterialData = new TrackMaterialData(),
                NormalVelocityInKmph = 300f,
            },
            isEventRaisedOnMainThread: true
        );
        Drive(1);
        Assert.Equal(
            (true, true, 1),
            (player.Dynamics.HasBrokenPart, player.Dynamics.IsBrakingControlForced, player.Dynamics.GetWheelJointBrokenCount())
        );
        // The mouse opens the panel, too.
        StepFrames(60);
        new OneDevice("mouse").Point(Scenes.FindComponent<IUIRaceHud>()!._rewindButton!);
        Await(() => rewind.IsRewinding, "the panel");
        // Rewinding to a moment before the crash puts lost parts back on the car.
        foreach ((float moment, bool isWhole) in ((float, bool)[])[(0.3f, true), (0.999f, false), (0.3f, true)])
        {
            rewind.GoTo(moment);
            StepFrames(10);
            Assert.Equal(isWhole, parts.Zip(places).All(static part => Vector3.Distance(part.First.LocalPosition, part.Second) < 0.5f));
        }
        StepFrames(400);
        rewind.EndRewind();
        Await(() => !rewind.IsActive, "the race before the crash");
        Assert.Equal(
            (false, 0, false),
            (player.Dynamics.HasBrokenPart, player.Dynamics.GetWheelJointBrokenCount(), player.Dynamics.IsBrakingControlForced)
        );
        // The undone crash doesn't end the race later, either.
        player.Dynamics.IsPartBreakingDisabled = true;
        Drive(8);
        Assert.False(race.IsFinished);
        ShownRace.AssertTrue(race);

        // The player pauses after losing a wheel. The result isn't shown before the player resumes.
        player.Dynamics.IsPartBreakingDisabled = false;
        Assert.True(player.VehicleFx!.TryBreakWheelJoint(((CarDynamics)player.Dynamics).GetWheels()![1]));
        StepFrames(30);
        Manager.PauseGame();
        Await(() => Scenes.FindComponent<UIPauseMenu>() is { } shown && shown.IsEnabled(), "the pause menu");
        UIPauseMenu menu = Scenes.FindComponent<UIPauseMenu>()!;
        race.PauseSimulation();
        race.ResumeSimulation();
        Assert.True(player.Dynamics.IsSimulationPaused);
        menu.QuitGame();
        Await(() => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        ConfirmDialogManager.Instance.UpdateTopDialog("SOCIAL_CONNECTIONERROR", null, false, false, true, allowNewDialogQueuing: false);
        ConfirmDialogManager.Instance.DiscardTopDialog();
        Await(() => Scenes.FindComponent<UIMessageBoard>() is null, "the end of the dialog");
        StepFrames(360);
        Assert.True(Manager.IsPaused() && menu.IsEnabled() && !race.IsFinished);
        menu.Resume();
        Await(() => Scenes.FindComponent<SingleModeEndRacePanel>() is { _panelParent.ActiveInHierarchy: true }, "the result");

        void OpenPanel()
        {
            // The race gets the focus back in the frame after a panel has closed.
            StepFrames(2);
            InputDriver.Tap(Key.Z);
            Await(() => rewind.IsRewinding, "the panel");
        }

        void Drive(int seconds)
        {
            for (int i = 0; i < 60 * seconds; i++)
            {
                driver.UpdateInputs();
                StepFrames(1);
            }
        }

        float[] ReadRivals() =>
            [
                .. race
                    .Racers.Select(static racer => racer.Actor!)
                    .Where(actor => actor != player)
                    .Select(static actor => actor.RacingLineDistance),
            ];
    }

    [Fact]
    public void SectorTimesBeginAtTheStartLineAfterARewindToTheGrid()
    {
        SingleRaceMode race = StartRaceOn("PortLanterne");
        GSManager.Instance.AddRequest(new GSRewardNewsletterSubscriptionRequest(null));
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current!, null));
        Await(static () => KivoPlayerProfile.Current!.WalletProfile.Rewinds > 0f, "a ticket");
        RacerProgression player = race.MainRacer!.Progression!;
        UIKivoSectorPanelItem sector = ((UIKivoHUD)race.MainRacer.View!.RaceHud!.SpecializedHud!).SectorPanel._sectors[0];
        InputDriver.Press(Key.W);
        Await(() => sector.PlayerChrono > 1f, "the first sector");
        InputDriver.Tap(Key.Z);
        Await(() => Rewind.Instance.IsRewinding, "the panel");
        Rewind.Instance.GoTo(0f);
        StepFrames(10);
        Rewind.Instance.EndRewind();
        Await(() => !Rewind.Instance.IsActive, "the race");
        StepFrames(30);
        Assert.True(sector is { IsPlayerChronoLocked: true, IsRivalChronoLocked: true });
        Await(() => player.HasCrossedStartLine, "the start line");
        StepFrames(30);
        ShownRace.AssertTrue(race);
    }

    /// <summary>
    /// A rewind never leads back into the rolling start, and driving keys don't change the moment that the player pays for. The display then shows
    /// the lap of this moment.
    /// </summary>
    [Fact]
    public void RaceContinuesFromTheMomentChosenInTheRewind()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(GameManager.DunvikGameModes.MainMenu);
        GSManager.Instance.AddRequest(new GSRewardNewsletterSubscriptionRequest(null));
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current!, null));
        Await(static () => KivoPlayerProfile.Current!.WalletProfile.Rewinds > 1f, "tickets");
        SingleRaceMode race = BeginSingleRace("PortLanterne", SegmentType.Overtaking);
        Await(() => race.IsRaceStarted, "the start");
        Actor player = race.MainRacer!.Actor!;
        float start = player.RacingLineDistance;
        LapCounterWidget laps = ((UIKivoHUD)race.MainRacer.View!.RaceHud!.SpecializedHud!).LapCounterWidget!;
        StepFrames(300);
        laps.HandleNewLap(new RacerProgression.LapData(race.MainRacer, 1, 0f, 0f, isBestLap: false, 3, isEnd: false));
        Rewind rewind = Rewind.Instance;
        OpenPanel(0f);
        Assert.True(player.RacingLineDistance > start - 5f && race.MainRacer.Progression!.EffectiveTotalTimeInSeconds > -0.1f);
        float speed = player.Dynamics.LongitudinalVelocity;
        InputDriver.Tap(Key.R);
        StepFrames(30);
        rewind.EndRewind();
        Await(() => !rewind.IsActive, "the race");
        Assert.True(player.Dynamics.LongitudinalVelocity > speed - 5f);
        Assert.False(laps._checkeredFlagPanel!.ActiveSelf);

        // If the payment only succeeds after a connection error, the race doesn't continue behind the message.
        StepFrames(300);
        OpenPanel(0.5f);
        float time = player.Dynamics.Time;
        rewind.EndRewind();
        Manager.GetGameContext<IErrorGameContext>()!.RaiseError(NetworkError.NetworkErrorType.Connection, replaceIfAny: true);
        Await(static () => !GSManager.Instance.IsWaitingFor<GSPurchaseVirtualGoodRequest>(), "the payment");
        StepFrames(60);
        Assert.Equal(time, player.Dynamics.Time);
        ClearErrors();

        void OpenPanel(float moment)
        {
            InputDriver.Tap(Key.Z);
            Await(() => rewind.IsRewinding, "the panel");
            rewind.GoTo(moment);
            StepFrames(10);
        }
    }
}
