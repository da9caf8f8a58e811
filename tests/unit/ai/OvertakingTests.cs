/*
 * Checks the overtaking decisions of AI drivers in short simulated races on an oval, run through a
 * DriversField. Cars are added, the field begins and is stepped, and then a test asks a handler,
 * an avoidance system or an overtaking state directly what it decides. Three of the four tests get
 * their situation from ComeUpBehind, which brings a faster car up behind a slower one. The field
 * in use is kept in _field so that Dispose can end it, even after a failed assertion.
 */
using Zorvik.Ai;
using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Kivo.Race.AI;
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

public sealed class OvertakingTests : GameTest
{
    private DriversField? _field;

    public override void Dispose()
    {
        // The field ends before the base class disposes its own part. It is null if a test failed
        // before it created one.
        _field?.End();
        base.Dispose();
    }

    // Drivers divide the road into cells. Rounding to whole cells must not hide the room to pass.
    [Theory]
    [InlineData(9f)]
    [InlineData(10f)]
    [InlineData(11.5f)]
    [InlineData(12.5f)]
    [InlineData(14f)]
    [InlineData(15f)]
    public void AiDriverFindsRoomToOvertakeOnRoadsOfAnyWidth(float width)
    {
        RacingLine line = Lines.Oval(600f, 90f, width);
        DriversField field = new DriversField(line);
        _field = field;
        // The cars start 20 m apart along the road and 2.5 m apart across it, so the car ahead
        // blocks just a part of the width.
        CarDynamics own = field.Add(50f, aside: 1f);
        CarDynamics other = field.Add(70f, aside: -1.5f);
        field.Begin();
        field.Step(0.5f);
        IStatesAiBehaviour driver = DriversField.DriverOf(own);
        AvoidanceSystem eyes = driver.AvoidanceSystem!;
        var handler = new OvertakingHandler(driver);
        // With two cars in the field, opponent index 0 is the other car, so a driver's own car
        // does not take up an index.
        Assert.Same(other, handler.OvertakingCandidatesDataContainer!.AddCandidateFromOpponentIndex(0).OpponentAvoidanceData!.Dynamics);
        Assert.True(handler.ComputeDistancesToCheck(timeToCheckAhead: 4f));
        Assert.True(
            eyes.FindClearPathForOvertaking(
                eyes.VehicleWidth,
                10f,
                out float left,
                out float leftOffset,
                out float right,
                out float rightOffset
            )
        );
        // The order of the sides changes here: FindClearPathForOvertaking returns left before
        // right, but this method takes right before left. Swapped floats would still compile.
        Assert.True(handler.GetAvailableOvertakingCorridors(right, rightOffset, left, leftOffset, handler.GetOvertakingMinWidth(0.5f)));
        // One open side is enough, because the wider side depends on the road width under test.
        Assert.True(handler.CorridorsResults[0] is { _canGoLeft: true } or { _canGoRight: true });
    }

    /// <summary>If the chosen side for overtaking closes, the driver takes the free side.</summary>
    [Theory]
    [InlineData(-4f)]
    [InlineData(4f)]
    public void OvertakingSwitchesToFreeSideWhenOtherCloses(float aside)
    {
        (CarDynamics own, CarDynamics other) = ComeUpBehind(aside, aside, gap: 22f, seconds: 0.3f);
        IStatesAiBehaviour driver = DriversField.DriverOf(own);
        var handler = new OvertakingHandler(driver);
        OvertakingCandidateData target = handler.OvertakingCandidatesDataContainer!.AddCandidateFromOpponentIndex(0);
        handler.TryChangeOvertakingTarget(target, isOvertakingStarting: true);
        // Make the driver choose the side on which the road is narrower.
        handler.UpdateOvertakingSide(target.OpponentAvoidanceData!, aside < 0f ? 5f : 0f, aside < 0f ? 0f : 5f, minWidth: 3f);
        Assert.True(handler.TryFindOvertakingPosition(own.Position, 10f, 0.5f, out Vector3 position, out _, out _));
        // The projection on the other car's right vector is the sideways distance to it.
        // Multiplied by the sign of aside, it must be below -2: with both cars at 4 m, the
        // position found lies more than 2 m to the left of the other car, and at -4 m more than 2
        // m to the right.
        Assert.True(Vector3.Dot(position - other.Position, other.RightVector) * MathF.Sign(aside) < -2f, $"{position} {other.Position}");
    }

    [Fact]
    public void CarIgnoredForAvoidanceDoesNotSlowTheDriverBehind()
    {
        (CarDynamics own, CarDynamics other) = ComeUpBehind(aside: 0f, otherAside: 0f, gap: 25f, seconds: 0.3f);
        KivoAiBehaviour driver = DriversField.DriverOf(own);
        AvoidanceSystem eyes = driver.AvoidanceSystem!;
        // The driver must follow the other car first, or the null expected at the end would prove
        // nothing.
        Assert.Same(other, eyes.FollowedOpponent!.Dynamics);
        driver.IgnoreAvoidanceWith(other);
        _field!.Step(0.3f);
        // Without a followed opponent, the follow speed goes back to the car's own top speed and
        // no longer limits the driver.
        Assert.Equal((null, own.MaxVelocity), (eyes.FollowedOpponent, eyes.FollowSpeed));
    }

    /// <summary>
    /// Gives the default priority without the DRS bonus, as the baseline that KivoOvertakingState
    /// is compared with. Both get the same driver and settings, so the bonus is the remaining
    /// difference.
    /// </summary>
    private sealed class PlainState(KivoAiBehaviour driver, KivoOvertakingStateSettings settings)
        : OvertakingState<KivoOvertakingStateSettings>(driver, settings, 0)
    {
        public override float UpdatePriorityCoef(bool isActive, bool forceUpdate) =>
            GetDefaultOvertakingPriorityCoef(AiBehaviour.DynamicsTime, isActive);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AvailableDrsRaisesPriorityOfKivoOvertakingState(bool isDRSAvailable)
    {
        KivoAiBehaviour driver = DriversField.DriverOf(ComeUpBehind(aside: 1f, otherAside: -1.5f, gap: 15f, seconds: 0.2f).Own);
        if (isDRSAvailable)
            driver.OnDRSAvailable();
        KivoOvertakingStateSettings settings = AiSettingsRecords
            .Build()
            .Description!.GetAiBehaviourDescription(null)!
            .StateMachineDescription!.GetFirstStateSettingsOfType<KivoOvertakingStateSettings>()!;
        // The baseline has to be above zero; otherwise the comparison could pass although neither
        // state sees a reason to overtake.
        float plain = Ask(new PlainState(driver, settings), isActive: false);
        Assert.True(plain > 0f);
        Assert.Equal(
            plain + (isDRSAvailable ? settings.AvailableDrsPriorityBonus : 0f),
            Ask(new KivoOvertakingState(driver, settings, 0), isActive: false),
            0.01f
        );
        // An active state without a car to overtake only has its base priority.
        Assert.Equal(settings.ActiveStatePriority, Ask(new PlainState(driver, settings), isActive: true));

        // Init comes before the priority is asked for. Callers pass a new state each time, so no
        // result carries over from an earlier question.
        static float Ask(FSMState state, bool isActive)
        {
            state.Init();
            return state.UpdatePriorityCoef(isActive, forceUpdate: false);
        }
    }

    /// <summary>Lets a car approach another car from behind on a straight for some seconds. The car behind is 15 m/s faster.</summary>
    private (CarDynamics Own, CarDynamics Other) ComeUpBehind(float aside, float otherAside, float gap, float seconds)
    {
        DriversField field = new DriversField(Lines.Oval(900f, 120f, 14f));
        _field = field;
        CarDynamics own = field.Add(150f, aside);
        CarDynamics other = field.Add(150f + gap, otherAside);
        field.Begin();
        field.Step(0.5f);
        // The speeds are set after the first half second, so the gap hardly changes before that.
        // Then it shrinks by about 15 m per second: a gap of 22 m is about 17.5 m after 0.3 s.
        own.InitializeLongitudinalVelocity(2, 45f);
        other.InitializeLongitudinalVelocity(2, 30f);
        field.Step(seconds);
        return (own, other);
    }
}
