/*
 * Feeds touches, mouse moves and wheel turns through InputDriver and checks the rotation and
 * distance that one Controls object, built with 4, makes of them. Each test sends input, calls
 * Step to run one engine frame and then update the orbit, and only afterwards reads the result.
 * The pictures argument is the frame rate, so a loop of that many steps lasts one second.
 */
using Zorvik.Inputs;

namespace Zorvik.Tests.Input;

/// <summary>Rotating a camera around an object.</summary>
public sealed class OrbitTests : EngineTest
{
    private readonly Controls _orbit = new(4f);

    // A touch screen reports a finger 60 times a second, whatever the frame rate.
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void DragTurnsOrbitEquallyAtAnyFrameRate(int pictures)
    {
        float previous = 0f;
        InputDriver.PutFinger(1, new Vector2(100f, 300f));
        Step(pictures);
        for (int i = 1; i <= pictures; i++)
        {
            // Position after the last whole report, at 4 pixels each: with 144 frames a second, i
            // = 2 still gives 0 and i = 3 gives 4, while with 30 each frame jumps by 8. The 0.001
            // keeps a quotient just below a whole number from losing a report.
            float now = MathF.Floor(60f * i / pictures + 0.001f) * 4f;
            if (now != previous)
                InputDriver.MoveFinger(1, new Vector2(100f + now, 300f + now / 2f));
            previous = now;
            Step(pictures);
        }
        // A third of a degree for each of the 240 pixels.
        Assert.Equal(80f, _orbit.GetRotation().X, 4f);
        Assert.Equal(-40f, _orbit.GetRotation().Y, 2f);

        float turned = _orbit.GetRotation().X;
        InputDriver.LiftFinger(1, new Vector2(340f, 420f));
        for (int i = 0; i < pictures; i++)
            Step(pictures);
        // The orbit goes on turning for the second after the finger is lifted, until a new touch
        // stops it.
        Assert.InRange(_orbit.GetRotation().X - turned, 65f, 85f);
        InputDriver.PutFinger(1, new Vector2(100f, 300f));
        Step(pictures);
        turned = _orbit.GetRotation().X;
        Step(pictures);
        Assert.Equal(turned, _orbit.GetRotation().X);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void MouseDragRotatesAndMouseWheelZoomsTheOrbitView(int pictures)
    {
        _orbit.SetYRotationLimits(-20f, 5f);
        InputDriver.PressMouse(new Vector2(100f, 300f));
        Step(pictures);
        for (int i = 1; i <= 20; i++)
        {
            InputDriver.MoveMouse(new Vector2(100f + 2f * i, 300f + 2f * i));
            Step(pictures);
        }
        // X turns one degree per pixel. Y would reach -40 the same way, but the lower limit holds
        // it at exactly -20.
        Assert.Equal((40f, -20f), (MathF.Round(_orbit.GetRotation().X), _orbit.GetRotation().Y));
        InputDriver.ReleaseMouse(new Vector2(140f, 340f));
        InputDriver.Scroll(new Vector2(0f, 1f));
        Step(pictures);
        Assert.Equal(3.6f, _orbit.GetDistance(), 0.001f);
        for (int i = 0; i < 10; i++)
            InputDriver.Scroll(new Vector2(0f, 1f));
        Step(pictures);
        // Ten more notches of the first one's size would go far below 2.8, so the distance stops
        // at 70% of the initial 4.
        Assert.Equal(2.8f, _orbit.GetDistance());
    }

    [Fact]
    public void SpreadingFingersZoomsIn()
    {
        InputDriver.PutFinger(1, new Vector2(300f, 300f));
        InputDriver.PutFinger(2, new Vector2(400f, 300f));
        Step(60);
        InputDriver.MoveFinger(1, new Vector2(250f, 300f));
        InputDriver.MoveFinger(2, new Vector2(450f, 300f));
        Step(60);
        Assert.Equal(3.6f, _orbit.GetDistance(), 0.001f);
    }

    private void Step(int pictures)
    {
        GameLoop.Step(1.0 / pictures);
        _orbit.Update();
    }
}
