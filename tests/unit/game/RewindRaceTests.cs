using MessageBoard;
using SDL;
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
    private SingleRaceMode _race = null!;
    private WalletProfile _wallet = null!;
    private LineDriver _driver = null!;

    private Actor Player => _race.MainRacer!.Actor!;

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
        _race = StartRaceOn("PortLanterne");
        _wallet = KivoPlayerProfile.Current!.WalletProfile;
        _driver = new LineDriver((CarDynamics)Player.Dynamics);
        ((CarDynamics)Player.Dynamics).Inputs = _driver;
        Drive(4);
        RewindToTheGridAndCancel();
        Drive(16);
        RewindWithoutATicketAndCancel();
        PayForARewindIntoTheFirstSector();
        RewindToBeforeALostWheel();
        PauseAfterLosingAWheel();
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

    /// <summary>
    /// The keys of a window above the panel don't move the rewind. A key that is still held when the window closes must be released first.
    /// </summary>
    [Fact]
    public void WindowAboveTheRewindTakesAllKeys()
    {
        StartRaceOn("PortLanterne");
        StepFrames(300);
        OpenRewind();
        Rewind.Instance.GoTo(0.5f);
        StepFrames(10);
        CloseWindow();
        // The player doesn't wait before answering, and doesn't release the arrow key either.
        StepFrames(10);
        InputDriver.Press(Key.LeftArrow);
        StepFrames(40);
        OneDevice.Tap(Key.Escape);
        Assert.False(ConfirmDialogManager.Instance.HaveCurrentMessage);
        AssertUnmoved();

        // The first press on a new gamepad answers, too. The explanation of its buttons waits until the player drives again.
        CloseWindow();
        InputDriver.PlugIn(1);
        StepFrames(90);
        OneDevice.Tap(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
        Assert.False(ConfirmDialogManager.Instance.HaveCurrentMessage);
        AssertUnmoved();

        // The player has no tickets, so the panel offers more.
        OneDevice.Tap(Key.Return);
        Assert.True(Scenes.FindComponent<UIRewind>()!.ShopPopUp.ActiveInHierarchy);
        InputDriver.Press(Key.RightArrow);
        StepFrames(40);
        OneDevice.Tap(Key.Escape);
        Assert.False(Scenes.FindComponent<UIRewind>()!.ShopPopUp.ActiveInHierarchy);
        AssertUnmoved();

        InputDriver.Press(Key.LeftArrow);
        StepFrames(10);
        InputDriver.Release(Key.LeftArrow);
        Assert.True(VehicleManager.Instance.RewindCoefficient < 0.5f);

        // The rewind ends behind the question. The race waits for the answer.
        Rewind.Instance.CancelRewind();
        StepFrames(10);
        CloseWindow();
        Await(static () => !Rewind.Instance.IsActive, "the end of the rewind");
        StepFrames(60);
        Assert.True(Manager.IsPaused());
        OneDevice.Tap(Key.Escape);
        Await(static () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");

        static void AssertUnmoved()
        {
            Assert.True(Rewind.Instance.IsRewinding);
            Assert.Equal(0.5f, VehicleManager.Instance.RewindCoefficient);
            InputDriver.Release(Key.LeftArrow);
            InputDriver.Release(Key.RightArrow);
            StepFrames(5);
        }
    }

    /// <summary>Looks at the start again. The rivals wait on the grid and don't count as stuck.</summary>
    private void RewindToTheGridAndCancel()
    {
        OpenRewind();
        Rewind.Instance.GoTo(0f);
        for (int i = 0; i < 400; i++)
        {
            StepFrames(1);
            Assert.DoesNotContain(_race.Racers, static racer => racer.Actor!.Dynamics.BackOnTrackContext.IsActive);
        }
        CancelRewind();
    }

    /// <summary>Rewinds without a ticket. The player sees an offer and can return to the original position.</summary>
    private void RewindWithoutATicketAndCancel()
    {
        Rewind rewind = Rewind.Instance;
        float way = Player.RacingLineDistance;
        float time = Player.Dynamics.Time;
        float[] rivals = ReadRivals();
        OpenRewind();
        rewind.GoTo(0.5f);
        StepFrames(10);
        Assert.True(
            Player.RacingLineDistance < way - 50f && Player.Dynamics.Time < time - 3f,
            $"{Player.RacingLineDistance} of {way} m, {Player.Dynamics.Time} of {time} s"
        );
        Assert.All(ReadRivals().Zip(rivals), static rival => Assert.True(rival.First < rival.Second));
        rewind.EndRewind();
        StepFrames(5);
        Assert.True(rewind.IsRewinding && Scenes.FindComponent<UIRewind>()!.ShopPopUp.ActiveInHierarchy);
        CancelRewind();
        OpenRewind();
        CancelRewind();
        Assert.InRange(Player.RacingLineDistance, way - 5f, way + 60f);

        float[] ReadRivals()
        {
            IEnumerable<Actor> actors = _race.Racers.Select(static racer => racer.Actor!);
            return [.. actors.Where(actor => actor != Player).Select(static actor => actor.RacingLineDistance)];
        }
    }

    /// <summary>Pays with a ticket to continue from the first sector. This also takes back a penalty from after that moment.</summary>
    private void PayForARewindIntoTheFirstSector()
    {
        Rewind rewind = Rewind.Instance;
        GSManager.Instance.AddRequest(new GSRewardNewsletterSubscriptionRequest(null));
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current!, null));
        Await(() => _wallet.KivoTickets > 0f, "tickets");
        float tickets = _wallet.KivoTickets;
        RacerProgression progression = _race.MainRacer!.Progression!;
        while (progression.CurrentCheckpointIndex == 0)
            Drive(1);
        var safety = (SafetyRating)Player.Dynamics.BehaviourAnalyzer!;
        float penalties = safety.TotalRacePenalty;
        safety.ForceShortcutPenalty(0.5f, 1f);
        Assert.True(safety.TotalRacePenalty > penalties && Player.Dynamics.Engine.MaxPedalPosition < 1f);

        OpenRewind();
        rewind.GoTo(0.4f);
        StepFrames(30);
        float chosen = Player.RacingLineDistance;
        InputDriver.Tap(Key.Return);
        StepFrames(3);
        // A paid rewind can't be cancelled before the services respond.
        CancelRewind();
        Assert.Equal(tickets - 1f, _wallet.KivoTickets);
        Assert.Equal(1, rewind.RewindsConsumedDuringRace);
        Assert.InRange(Player.RacingLineDistance, chosen - 5f, chosen + 60f);
        StepFrames(5);
        Assert.Equal(0, progression.CurrentCheckpointIndex);
        ShownRace.AssertTrue(_race);
        Assert.True(safety.TotalRacePenalty <= penalties && Player.Dynamics.Engine.MaxPedalPosition == 1f);
        Drive(10);
        Assert.True(Player.RacingLineDistance > chosen + 100f);
    }

    /// <summary>Loses a wheel and rewinds to before the loss. The undone crash doesn't end the race later, either.</summary>
    private void RewindToBeforeALostWheel()
    {
        Rewind rewind = Rewind.Instance;
        Dynamics car = Player.Dynamics;
        GSManager.Instance.AddRequest(new GSRewardNewsletterSubscriptionRequest(null));
        Await(() => _wallet.Rewinds > 0f, "another ticket");
        Transform[] parts =
        [
            .. car.DamageablePartDynamicsByColliders!.Values.Select(static part => part.Transform),
            .. car.GetWheels()!.Select(static wheel => wheel.Transform!),
        ];
        Vector3[] places = [.. parts.Select(static part => part.LocalPosition)];
        CrashIntoAWall();
        Drive(1);
        AssertBroken(true, lostWheels: 1);

        // The mouse opens the panel, too.
        StepFrames(60);
        new OneDevice("mouse").Point(Scenes.FindComponent<IUIRaceHud>()!._rewindButton!);
        Await(() => rewind.IsRewinding, "the panel");
        // Rewinding to a moment before the crash puts lost parts back on the car.
        foreach ((float moment, bool isWhole) in new[] { (0.3f, true), (0.999f, false), (0.3f, true) })
        {
            rewind.GoTo(moment);
            StepFrames(10);
            Assert.Equal(isWhole, parts.Zip(places).All(static part => Vector3.Distance(part.First.LocalPosition, part.Second) < 0.5f));
        }
        StepFrames(400);
        rewind.EndRewind();
        Await(() => !rewind.IsActive, "the race before the crash");
        AssertBroken(false, lostWheels: 0);
        car.IsPartBreakingDisabled = true;
        Drive(8);
        Assert.False(_race.IsFinished);
        ShownRace.AssertTrue(_race);
        car.IsPartBreakingDisabled = false;

        void AssertBroken(bool isBroken, int lostWheels)
        {
            Assert.Equal(isBroken, car.HasBrokenPart);
            Assert.Equal(isBroken, car.IsBrakingControlForced);
            Assert.Equal(lostWheels, car.GetWheelJointBrokenCount());
        }
    }

    private void CrashIntoAWall() =>
        Player.Dynamics.TryRaiseFxEvent(
            new CollisionEventArgs(Player.Dynamics)
            {
                CollisionType = CollisionType.Impact,
                ThisCollider = Player.Dynamics.DamageablePartDynamicsByColliders!.Keys.First(),
                WallMaterialData = new TrackMaterialData(),
                NormalVelocityInKmph = 300f,
            },
            isEventRaisedOnMainThread: true
        );

    /// <summary>Pauses after losing a wheel. The result isn't shown before the player resumes.</summary>
    private void PauseAfterLosingAWheel()
    {
        Assert.True(Player.VehicleFx!.TryBreakWheelJoint(((CarDynamics)Player.Dynamics).GetWheels()![1]));
        StepFrames(30);
        Manager.PauseGame();
        Await(() => Scenes.FindComponent<UIPauseMenu>() is { } shown && shown.IsEnabled(), "the pause menu");
        UIPauseMenu menu = Scenes.FindComponent<UIPauseMenu>()!;
        _race.PauseSimulation();
        _race.ResumeSimulation();
        Assert.True(Player.Dynamics.IsSimulationPaused);
        menu.QuitGame();
        Await(() => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        ConfirmDialogManager.Instance.UpdateTopDialog("SOCIAL_CONNECTIONERROR", null, false, false, true, allowNewDialogQueuing: false);
        ConfirmDialogManager.Instance.DiscardTopDialog();
        Await(() => Scenes.FindComponent<UIMessageBoard>() is null, "the end of the dialog");
        StepFrames(360);
        Assert.True(Manager.IsPaused() && menu.IsEnabled() && !_race.IsFinished);
        menu.Resume();
        Await(() => Scenes.FindComponent<SingleModeEndRacePanel>() is { _panelParent.ActiveInHierarchy: true }, "the result");
    }

    private static void OpenRewind()
    {
        // The race gets the focus back in the frame after a panel has closed.
        StepFrames(2);
        InputDriver.Tap(Key.Z);
        Await(static () => Rewind.Instance.IsRewinding, "the panel");
    }

    private static void CancelRewind()
    {
        Rewind.Instance.CancelRewind();
        Await(static () => !Rewind.Instance.IsActive, "the race");
    }

    private void Drive(int seconds)
    {
        for (int i = 0; i < 60 * seconds; i++)
        {
            _driver.UpdateInputs();
            StepFrames(1);
        }
    }
}
