using Zorvik.UI;
using static Zorvik.UI.TouchTranslator;

namespace Zorvik.Tests.Ui;

/// <summary>A drawer whose end positions are 0 and 300 to the right of the screen's middle.</summary>
public sealed class DrawerTests : UiTest
{
    private readonly TouchTranslator _drawer;
    private readonly List<TranslatorState> _states = [];

    public DrawerTests()
    {
        UiRect rect = Child(Canvas.Transform, 200f, 100f);
        rect.SceneObject.AddComponent<Image>().BlocksPointers = true;
        _drawer = rect.SceneObject.AddComponent<TouchTranslator>();
        _drawer.DragabbleTransform = rect;
        _drawer.MaxPosition = 300f;
        _drawer.StateChanged += (_, state) => _states.Add(state);
        StepFrames(2);
    }

    private float Place => _drawer.DragabbleTransform.LocalPosition.X;

    [Fact]
    public void TapMovesTheDrawerToItsOtherEnd()
    {
        Click(CentreOf(_drawer));
        StepFrames(70);
        Assert.Equal([TranslatorState.Min_Pressed, TranslatorState.Translating, TranslatorState.Max], _states);
        Assert.Equal(300f, Place);
        _drawer.ForceMin();
        StepFrames(20);
        Assert.InRange(Place, 130f, 160f);
        // A drawer that is reversed midway returns as fast as it came.
        _drawer.ForceMax();
        StepFrames(22);
        Assert.Equal((TranslatorState.Max, 300f), (_drawer.CurrentState, Place));
        _drawer.SceneObject.SetActive(false);
        Assert.Equal((TranslatorState.Min, 0f), (_drawer.CurrentState, Place));
    }

    /// <summary>The drag pauses before the release. So the drawer's position decides where it ends, not the speed of the drag.</summary>
    [Theory]
    [InlineData(160f, 0f)]
    [InlineData(240f, 300f)]
    [InlineData(900f, 300f)]
    public void ReleasedDrawerMovesToTheNearerEnd(float to, float end)
    {
        Drag(new Vector2(to, 0f));
        // The distance counts from where the press became a drag.
        Assert.Equal(MathF.Min(to * 0.75f, 300f), Place, 0.5f);
        StepFrames(90);
        Release();
        StepFrames(70);
        Assert.Equal(end, Place);
    }

    [Fact]
    public void FastSwipeMovesTheDrawerInItsDirection()
    {
        Input.Mouse = new Vector2(960f, 540f);
        Press();
        for (int i = 0; i < 5; i++)
        {
            Input.Mouse += new Vector2(25f, 0f);
            GameLoop.Step();
        }
        Release();
        StepFrames(70);
        Assert.Equal(300f, Place);
    }

    [Fact]
    public void DrawerIgnoresDiagonalDrags()
    {
        Drag(new Vector2(100f, 100f));
        Assert.Equal(0f, Place);
        Assert.DoesNotContain(TranslatorState.Dragging, _states);
    }

    [Fact]
    public void DrawerJumpsIfTheDurationIsZero()
    {
        _drawer.GreatTranslationDuration = 0f;
        _drawer.ForceMax();
        StepFrames(1);
        Assert.Equal((TranslatorState.Max, 300f), (_drawer.CurrentState, Place));
    }

    private void Drag(Vector2 way)
    {
        Input.Mouse = new Vector2(960f, 540f);
        Press();
        for (int i = 1; i <= 4; i++)
        {
            Input.Mouse = new Vector2(960f, 540f) + way * (i / 4f);
            GameLoop.Step();
        }
        GameLoop.Step();
    }
}
