/*
 * Checks how a game controller blocks its engine, brake, steering and gearbox inputs, stores
 * control positions and copies them to another controller. `Controller` has an empty body, so the
 * behaviour under test is inherited from `IGameController`. xUnit creates a new test object for
 * each test case, so preventers and positions left in `_controller` don't reach the next case.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Race;

public sealed class GameControllerTests : GameTest
{
    private readonly IGameController _controller = new SceneObject("driver").AddComponent<Controller>();

    private sealed class Controller : IGameController;

    [Fact]
    public void ControlIsEnabledOnceAllPreventersAreRemoved()
    {
        (Action<object> Hold, Action<object> Free, Func<bool> IsFree)[] controls =
        [
            (_controller.AddPreventerInputEngine, _controller.RemovePreventerInputEngine, _controller.IsEngineControlEnabled),
            (_controller.AddPreventerInputBrake, _controller.RemovePreventerInputBrake, _controller.IsBrakingControlEnabled),
            (_controller.AddPreventerInputSteering, _controller.RemovePreventerInputSteering, _controller.IsSteeringControlEnabled),
            (_controller.AddPreventerInputGearBox, _controller.RemovePreventerInputGearBox, _controller.IsGearBoxControlEnabled),
        ];
        object pause = new();
        object intro = new();
        for (int i = 0; i < controls.Length; i++)
        {
            // `intro` holds twice but is freed once, so repeated holds by one object must count as
            // one. While `pause` still holds control 1, the expected states are true, false, true,
            // true: the other three controls stay free.
            controls[i].Hold(pause);
            controls[i].Hold(intro);
            controls[i].Hold(intro);
            controls[i].Free(intro);
            Assert.Equal(
                Enumerable.Range(0, controls.Length).Select(other => other != i),
                controls.Select(static control => control.IsFree())
            );
            controls[i].Free(pause);
            Assert.True(controls[i].IsFree());
        }
    }

    /// <summary>Small movements of the steering don't count as input.</summary>
    [Theory]
    [InlineData(0.5f, 0.52f, false)]
    [InlineData(0.5f, 0.45f, true)]
    [InlineData(0.5f, 0f, true)]
    [InlineData(0f, 0f, false)]
    [InlineData(3f, 1f, false)]
    public void SmallSteeringMovementsDontCountAsInput(float first, float second, bool counts)
    {
        _controller.SteeringControlPosition = first;
        // Read after the first assignment, because that one may be too small to count as well.
        // From 0.5 to 0.52 the remembered position stays, while a step of 0.05 replaces it.
        float before = _controller.LastSteeringControlPosition;
        _controller.SteeringControlPosition = second;
        Assert.Equal(second, _controller.GetSteeringControlPosition());
        Assert.Equal(counts ? second : before, _controller.LastSteeringControlPosition);
    }

    [Fact]
    public void GameControllerCopiesControlPositionsButNoPreventers()
    {
        _controller.EnginePedalPosition = 1.5f;
        _controller.BrakingControlPedalPosition = -0.2f;
        _controller.HasManualBrake = true;
        _controller.SetGearBoxType(GearBoxType.SemiAutomatic);
        _controller.AddPreventerInputEngine(this);
        IGameController other = new SceneObject("other").AddComponent<Controller>();
        // The pedal positions arrive limited to 0 to 1: 1.5 reads as 1 and -0.2 as 0. The manual
        // brake is copied too, but the engine stays automatic and the source's preventer stays
        // behind.
        other.Set(_controller);
        Assert.Equal(1f, other.GetEnginePedalPosition());
        Assert.Equal(0f, other.GetBrakingControlPedalPosition());
        Assert.False(other.IsBrakingControlAutomaticallyControlled());
        Assert.Equal(GearBoxType.SemiAutomatic, other.GetGearBoxType());
        Assert.True(other.IsEngineControlEnabled() && other.IsEngineAutomaticallyControlled() && !_controller.IsEngineControlEnabled());
    }
}
