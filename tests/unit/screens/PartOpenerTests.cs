using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.UI;
using Zorvik.Vehicle;
using static Zorvik.Vehicle.PartOpener;

namespace Zorvik.Tests.Screens;

/// <summary>A door one metre long, hinged at its front, seen from its right.</summary>
public sealed class PartOpenerTests : GameTest
{
    private readonly PartOpener _door;
    private readonly Camera _eye;
    private readonly List<string> _received = [];

    public PartOpenerTests()
    {
        var car = new SceneObject("Car");
        car.SetActive(false);
        Transform moving = Add("Door", car.Transform, default);
        Transform handle = Add("Handle", moving, new Vector3(0f, 0f, -1f));
        handle.SceneObject.AddComponent<BoxCollider>()._size = new Vector3(0.2f, 0.2f, 0.2f);
        Add("Solid", moving, new Vector3(0f, 0f, -0.5f)).SceneObject.AddComponent<BoxCollider>();
        _door = car.AddComponent<PartOpener>();
        _door.Enabled = false;
        _door._partTransformName = "Door";
        _door._handleTransformName = "Handle";
        _door._partColliderName = "Solid";
        _door._rotationAxis = Vector3.Down;
        car.SetActive(true);
        new SceneObject("Cameras").AddComponent<CameraManager>();
        _eye = new SceneObject("Eye").AddComponent<Camera>();
        _eye.Transform.Position = new Vector3(5f, 0f, -1f);
        _eye.Transform.LookAt(new Vector3(0f, 0f, -1f));
        CameraManager.Instance.PushCamera(_eye, CameraTransition.Cut);
        _door.PartOpenedEvent += (part, _) => _received.Add($"{part} opened");
        _door.PartClosedEvent += (part, speed) => _received.Add($"{part} closed{(speed > 0f ? "" : " by itself")}");
        _door.ShowHelpersEvent += show => _received.Add($"arrows {show}");
        _door.StartCloseUp(new SceneObject("Close-up").AddComponent<DeduzazovudIrad.CameraCloseUp>());
        StepFrames(2);
    }

    [Fact]
    public void PressOnTheHandleOpensAndClosesTheDoor()
    {
        Press(new Vector3(0f, 0f, -0.3f));
        Run(1.1f);
        Assert.Equal(0f, _door.Ratio);
        Press(Handle);
        Run(0.5f);
        Assert.Equal(0.5f, _door.Ratio, 0.1f);
        Run(0.7f);
        Assert.Equal((1f, State.Opened), (_door.Ratio, _door.CurrentOpenState));
        // The door opened outwards.
        Assert.True(Handle.X > 0.9f);
        _eye.Transform.Position = new Vector3(5f, 0f, -4f);
        _eye.Transform.LookAt(Handle);
        StepFrames(1);
        Press(Handle);
        Run(1.2f);
        Assert.Equal((0f, State.Closed), (_door.Ratio, _door.CurrentOpenState));
        Assert.Equal(["RightDoor opened", "RightDoor closed"], _received);
        // The handle can't be reached from inside.
        _eye.Transform.Position = new Vector3(-5f, 0f, -1f);
        _eye.Transform.LookAt(Handle);
        StepFrames(1);
        Press(Handle);
        Run(1.2f);
        Assert.Equal(0f, _door.Ratio);
    }

    [Fact]
    public void DraggedDoorFollowsTheFingerAndAFailedDragShowsArrows()
    {
        _eye.Transform.Position = new Vector3(3f, 3f, -3f);
        _eye.Transform.LookAt(new Vector3(0.4f, 0f, -0.8f));
        StepFrames(1);
        Vector2 at = See(Handle);
        for (int attempt = 0; attempt < 2; attempt++)
        {
            _door.OnTouch(at, default, TouchPhase.Began);
            _door.OnTouch(at, new Vector2(500f, 0f), TouchPhase.Moved);
            _door.OnTouch(at, default, TouchPhase.Ended);
            StepFrames(2);
        }
        Assert.Equal(["arrows True"], _received);
        _door.OnTouch(at, default, TouchPhase.Began);
        Vector2 goal = See(Quaternion.AngleAxis(40f, Vector3.Down) * new Vector3(0f, 0f, -1f));
        for (int i = 0; i <= 20; i++)
        {
            _door.OnTouch(Vector2.Lerp(at, goal, i / 20f), (goal - at) / 20f, TouchPhase.Moved);
            StepFrames(1);
        }
        Assert.Equal(0.5f, _door.Ratio, 0.15f);
        _door.AddInteractionPreventer(this);
        Assert.False(_door.Interactable);
        Run(1.2f);
        float rest = _door.Ratio;
        _door.OnTouch(at, default, TouchPhase.Began);
        _door.OnTouch(at, default, TouchPhase.Ended);
        Run(1f);
        Assert.Equal(rest, _door.Ratio);
        _door.EndCloseUp(forceClose: true);
        Assert.Equal((0f, State.Closed), (_door.Ratio, _door.CurrentOpenState));
    }

    /// <summary>Players with a keyboard or gamepad see which button opens the door, but only from the side to which the door opens.</summary>
    [Fact]
    public void ButtonHintAppearsAtTheDoorHandleOnlyWhileItIsVisible()
    {
        new SceneObject("Events", typeof(ZorvikInputManager), typeof(EventSystem), typeof(ZorvikStandaloneInputModule));
        var closeUp = Scenes.FindComponent<DeduzazovudIrad.CameraCloseUp>()!;
        closeUp.LookAtTarget(_door.Transform, Vector3.Forward, 1f);
        var mark = new SceneObject("Mark").AddComponent<Label>();
        var prompt = new SceneObject("Prompt").AddComponent<ClosestPartOpenerAR>();
        prompt._closeUpCamera = closeUp;
        prompt._iconText = mark;
        InputDriver.Tap(Key.RightArrow);
        Run(0.5f);
        Assert.Equal(_door, prompt.FocusedOpener);
        Assert.Equal(ClosestPartOpenerAR.IconVisibility.Shown, prompt.Visibility);
        Vector2 seen = See(Handle);
        Assert.True(
            Vector2.Distance(seen, new Vector2(mark.Transform.Position.X, mark.Transform.Position.Y)) < 1f,
            $"{seen} {mark.Transform.Position}"
        );
        _eye.Transform.Position = new Vector3(-5f, 0f, -1f);
        _eye.Transform.LookAt(Handle);
        Run(0.5f);
        Assert.Null(prompt.FocusedOpener);
        Assert.Equal(ClosestPartOpenerAR.IconVisibility.Hidden, prompt.Visibility);
    }

    [Fact]
    public void DoorHandlesAreMarkedWhileTheCarsStatisticsAreOpen()
    {
        var template = new SceneObject("Mark", typeof(UiRect)).AddComponent<PartOpenerIcon>();
        template.SceneObject.SetActive(false);
        template._alwaysFacingCamera = true;
        Image[] parts = [.. Enumerable.Range(0, 6).Select(i => Add($"Part {i}"))];
        template._iconLarge = parts[0];
        template._iconSmall = parts[1];
        template._leftArrow = parts[2];
        template._rightArrow = parts[3];
        template._topArrow = parts[4];
        template._bottomArrow = parts[5];
        SceneObject marks = _door.SceneObject;
        marks.SetActive(false);
        var ui = marks.AddComponent<PartOpenerUI>();
        ui._partOpenerIconTemplate = template;
        marks.SetActive(true);
        var place = new SceneObject("Figures", typeof(UiRect));
        place.SetActive(false);
        var figures = place.AddComponent<UIStatisticsMenuWorld>();
        PartOpenerIcon mark = Assert.Single(ui.Icons);
        figures.Expand();
        Run(0.6f);
        Assert.Equal(1f, mark.Alpha, 0.01f);
        figures.Collapse();
        Run(0.6f);
        Assert.Equal(0f, mark.Alpha);
        ui.Enabled = false;
        figures.Expand();
        Assert.Empty(ui.Icons);

        Image Add(string name)
        {
            var made = new SceneObject(name, typeof(UiRect));
            made.Transform.SetParent(template.Transform, keepWorldPlace: false);
            return made.AddComponent<Image>();
        }
    }

    private Vector3 Handle => _door.HandleCollider!.Transform.Position;

    private static Transform Add(string name, Transform parent, Vector3 place)
    {
        Transform made = new SceneObject(name).Transform;
        made.SetParent(parent, keepWorldPlace: false);
        made.LocalPosition = place;
        return made;
    }

    private Vector2 See(Vector3 place)
    {
        Vector3 seen = _eye.WorldToScreenPoint(place);
        return new Vector2(seen.X, seen.Y);
    }

    private void Press(Vector3 place)
    {
        Vector2 at = See(place);
        _door.OnTouch(at, default, TouchPhase.Began);
        _door.OnTouch(at, default, TouchPhase.Ended);
    }

    private static void Run(float seconds)
    {
        for (int i = 0; i < seconds * 60f; i++)
            GameLoop.Step();
    }
}
