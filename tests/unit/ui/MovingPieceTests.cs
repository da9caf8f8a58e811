/*
 * Sends one object to a goal with TranslationAnimation and checks where it is and how often its
 * end event was raised. xUnit creates the class anew for each test, so _ends starts at 0 and the
 * constructor's counter is the first listener. Run advances the game loop between the checks.
 */
using Zorvik.UI.Animation;

namespace Zorvik.Tests.Ui;

/// <summary>Animations that move objects on screens.</summary>
public sealed class MovingPieceTests : EngineTest
{
    private const float Step = 1f / 60f;

    private readonly TranslationAnimation _flight = new SceneObject("Card").AddComponent<TranslationAnimation>();
    private readonly Transform _goal = new SceneObject("Goal").Transform;
    private int _ends;

    public MovingPieceTests()
    {
        _goal.Position = new Vector3(10f, 4f, 0f);
        _flight.EndTranslationEvent += () => _ends++;
    }

    [Fact]
    public void TranslationFollowsAnArcOrJumpsIfTheDurationIsZero()
    {
        _flight._verticalDevCurve = AnimationCurve.Linear((0f, 0f), (0.5f, 1f), (1f, 0f));
        _flight.Animate(null, _goal, 0.5f);
        Run(0.25f);
        // Halfway along the straight line to (10, 4) is (5, 2). The curve is at its peak there and
        // lifts Y by 4 to 6.
        Assert.Equal(5f, MathF.Round(_flight.Transform.Position.X, 1));
        Assert.Equal(6f, MathF.Round(_flight.Transform.Position.Y, 1));
        Assert.Equal(0, _ends);
        Run(0.3f);
        Assert.Equal((_goal.Position, 1), (_flight.Transform.Position, _ends));

        _goal.Position = Vector3.Zero;
        _flight._animWrapMode = TranslationAnimationWrapMode.Loop;
        // No frame runs before the check, so Animate itself has to make the jump and raise the
        // event, once even in Loop mode.
        _flight.Animate(null, _goal, 0f);
        Assert.Equal((Vector3.Zero, 2), (_flight.Transform.Position, _ends));
    }

    [Fact]
    public void PingPongTranslationRaisesItsEventAtBothEnds()
    {
        _flight._animWrapMode = TranslationAnimationWrapMode.PingPong;
        _flight.Animate(null, _goal, 0.5f);
        // This is 0.05 s into the way back, so X is near 9.
        Run(0.55f);
        Assert.Equal((1, true), (_ends, _flight.Transform.Position.X > 8f));
        Run(0.5f);
        Assert.Equal((2, true), (_ends, _flight.Transform.Position.X < 2f));
    }

    /// <summary>When a movement ends, a listener may start the next one. Packs deal their cards this way.</summary>
    [Fact]
    public void ListenerForTheEndOfATranslationCanStartTheNextOne()
    {
        Transform next = new SceneObject("Next").Transform;
        next.Position = new Vector3(0f, 20f, 0f);
        // Listeners are dropped once the event was raised. The first arrival counts and starts the
        // second flight, while the second arrival does neither.
        _flight.AutoUnplugNextEvent = true;
        _flight.EndTranslationEvent += () => _flight.Animate(null, next, 0.2f);
        _flight.Animate(null, _goal, 0.2f);
        Run(0.6f);
        Assert.Equal((next.Position, 1), (_flight.Transform.Position, _ends));
    }

    /// <summary>
    /// Runs whole frames until the time is reached, so other lengths are rounded up to the next
    /// frame.
    /// </summary>
    private static void Run(float seconds)
    {
        for (float time = 0f; time < seconds; time += Step)
            GameLoop.Step(Step);
    }
}
