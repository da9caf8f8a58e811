using Database;
using Vehicle;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Rewards for good driving in a race as it ships, and penalties for bad driving.</summary>
public sealed class DrivingWellTests : ShippedGameTest
{
    private const string Circuit = "Larkmoor";

    [Fact]
    public void ClutchTimingOpenWingAndCornerCutsChangeTheCarsSpeed()
    {
        Launch(termsAreAccepted: true);
        AClutchThatComesOnTimeGetsOneAway();
        TheOpenWingIsFasterAndACutCornerHoldsTheEngineBack();
    }

    private void AClutchThatComesOnTimeGetsOneAway()
    {
        SingleRaceMode race = Begin(SegmentType.RaceStart);
        // Speeds 5 s after the start, in m/s. Arguments: seconds from the lights until the clutch is released; null for never.
        float onTime = Start(0.05f);
        float early = Start(-0.9f);
        float never = Start(null);
        race.OnQuit();
        Assert.True(
            onTime > early + 2f && MathF.Abs(early - never) > 2f,
            $"5 s after the lights: on time {onTime}, early {early}, never {never} m/s"
        );

        float Start(float? moment)
        {
            Await(() => race.Sequencer!.CurrentSequence is IIntroSequence { CurrentCountDownValue: < 2f }, "the lights");
            var context = (KivoStartContext)race.MainRacer!.Actor!.Dynamics.StartContext!;
            InputDriver.Press(Key.F);
            InputDriver.Press(Key.W);
            bool isHeld = true;
            float left = 5f;
            while (left > 0f)
            {
                float time = race.IsRaceStarted ? 5f - left : context.CountDownTime;
                if (isHeld && time >= moment)
                {
                    InputDriver.Release(Key.F);
                    isHeld = false;
                }
                StepFrames(1);
                if (race.IsRaceStarted)
                    left -= 1f / 60f;
            }
            float velocity = race.MainRacer.Actor.Dynamics.LongitudinalVelocity;
            InputDriver.Release(Key.F);
            InputDriver.Release(Key.W);
            race.OnRetry();
            Await(() => !race.IsRaceStarted, "the grid");
            return velocity;
        }
    }

    private void TheOpenWingIsFasterAndACutCornerHoldsTheEngineBack()
    {
        SingleRaceMode race = Begin(SegmentType.Overtaking);
        Await(() => race.IsRaceStarted, "the start");
        StepFrames(30);
        var car = (CarDynamics)race.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(car);
        car.Inputs = driver;
        TrackDRSDetectionMarker detection = Scenes.FindComponent<TrackDRSManager>()!._detectionMarkers[0];
        float closed = DriveStraight(isWingWanted: false);
        float open = DriveStraight(isWingWanted: true);
        Assert.True(open > closed + 2f, $"{closed} m/s, with the wing open {open}");

        // The penalty lasts 2.45 s, plus twice the time that the shortcut saves.
        CornerCutTrigger cut = Scenes.FindComponent<CornerCutTrigger>()!;
        car.Inputs = new Driver { Throttle = 1f };
        Put(car, cut.Transform.Position - cut.Transform.Forward * (cut.Size.Z * 0.5f + 8f), cut.Transform.Forward, 30f);
        Await(() => car.Engine.MaxPedalPosition < 1f, "the penalty");
        int frames = 0;
        for (; car.Engine.MaxPedalPosition < 1f && frames < 600; frames++)
            StepFrames(1);
        Assert.Equal(2f * cut._gainTime + 2.45f, frames / 60f, 0.1f);

        float DriveStraight(bool isWingWanted)
        {
            RacingLineItem before = FindLine(car, detection.Transform.Position, -70f);
            RacingLineItem ahead = FindLine(car, detection.Transform.Position, -25f);
            RacingLineItem far = FindLine(car, detection.Transform.Position, 900f);
            Dynamics other = race.RivalRacer!.Actor!.Dynamics;
            Put(other, ahead.Position, ahead.Forward, 45f);
            Put(car, before.Position, before.Forward, 45f);
            if (isWingWanted)
                InputDriver.Press(Key.F);
            float fastest = 0f;
            UIKivoSpecialCommand command = Scenes.FindComponent<UIKivoSpecialCommand>()!;
            bool wasOpen = false;
            for (int i = 0; i < 60 * 12; i++)
            {
                driver.UpdateInputs();
                StepFrames(1);
                // Keeps the rival's slipstream out of the measurement.
                if (i == 200)
                    Put(other, far.Position, far.Forward, 60f);
                fastest = MathF.Max(fastest, car.LongitudinalVelocity);
                wasOpen |= command.IsDRSEngaged;
            }
            InputDriver.Release(Key.F);
            Assert.Equal(isWingWanted, wasOpen);
            return fastest;
        }
    }

    private static RacingLineItem FindLine(Dynamics car, Vector3 place, float distance)
    {
        RacingLineItem item = car.RacingLineAnalyzer!.NearestMainItem!;
        RacingLineItem nearest = item;
        RacingLineItem first = item;
        do
        {
            if (Vector3.SquareDistance(item.Position, place) < Vector3.SquareDistance(nearest.Position, place))
                nearest = item;
            item = item.NextMainItem!;
        } while (item != first);
        for (; distance < 0f; distance += nearest.PositionOffsetToNextItemMagnitude)
            nearest = nearest.PreviousItem!;
        for (; distance > 0f; distance -= nearest.PositionOffsetToNextItemMagnitude)
            nearest = nearest.NextItem!;
        return nearest;
    }

    private static void Put(Dynamics car, Vector3 place, Vector3 forward, float velocity)
    {
        car.SetMotion(place + Vector3.Up * 0.3f, Quaternion.LookRotation(forward, Vector3.Up), true, true, Vector3.Zero, true, 0f, 50, -1);
        car.TryLockMotion(false);
        car.Velocity = forward * velocity;
    }

    /// <summary>Starts a race against one rival.</summary>
    private SingleRaceMode Begin(SegmentType segment)
    {
        AwaitMode(DunvikGameModes.MainMenu);
        FindSingleRace(Circuit)._SetOpponentCount(1);
        return BeginSingleRace(Circuit, segment);
    }
}
