using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Objects that are dragged from one slot of a screen to another.</summary>
public sealed class DragTests : UiTest
{
    private readonly Draggable _item;
    private readonly DropTarget _near;
    private readonly DropTarget _far;
    private readonly List<SceneObject?> _dropped = [];

    public DragTests()
    {
        UiRect holder = Child(Canvas.Transform, 200f, 100f, "holder");
        _item = holder.SceneObject.AddComponent<Draggable>();
        _item.DragabbleTransform = AddImage(holder, 0f);
        _item.DragDirectionTolerance = 15f;
        _item.KeepStartingOffset = false;
        _near = AddTarget(400f);
        _far = AddTarget(700f);
        StepFrames(1);
    }

    [Fact]
    public void DropTargetUnderThePointerReceivesTheObject()
    {
        Drag(new Vector2(960f, 540f), new Vector2(1200f, 545f), new Vector2(1360f, 540f));
        Assert.True(_item.CurrentlyDragged);
        Assert.False(_item.DragabbleTransform.SceneObject.ActiveSelf);
        Assert.Equal(new Vector2(1360f, 540f), (Vector2)_item.CurrentlyDraggedObject!.Transform.Position);
        Assert.Equal(DropTarget.State.Highlighted, _near.CurrentState);
        Assert.Equal(DropTarget.State.Eligible, _far.CurrentState);
        Release();
        StepFrames(1);
        Assert.Equal([_item.SceneObject], _dropped);
        Assert.Equal(DropTarget.State.Regular, _near.CurrentState);
        Assert.Equal(DropTarget.State.Regular, _far.CurrentState);
        Assert.True(_item.DragabbleTransform.SceneObject.ActiveSelf);
        Assert.False(_item.CurrentlyDragged);
    }

    [Fact]
    public void DragsInOtherDirectionsGoToTheParentList()
    {
        var list = Canvas.SceneObject.AddComponent<Listener>();
        Drag(new Vector2(960f, 540f), new Vector2(1060f, 590f), new Vector2(1160f, 640f));
        Assert.False(_item.CurrentlyDragged);
        Release();
        Assert.Equal((1, 1), (list.Begun, list.Ended));
    }

    [Fact]
    public void DeactivatedObjectEndsItsDrag()
    {
        Drag(new Vector2(960f, 540f), new Vector2(1200f, 540f), new Vector2(1360f, 540f));
        _item.SceneObject.SetActive(false);
        Assert.Equal(DropTarget.State.Regular, _near.CurrentState);
        Assert.Equal(DropTarget.State.Regular, _far.CurrentState);
        Assert.Null(_item.CurrentlyDraggedObject);
    }

    [Fact]
    public void ObjectCanBeDroppedWithTwoTapsInsteadOfADrag()
    {
        _item.HandleSelectDrop = true;
        Click(new Vector2(960f, 540f));
        Assert.Equal(DropTarget.State.Eligible, _near.CurrentState);
        Assert.Equal(DropTarget.State.Eligible, _far.CurrentState);
        Click(new Vector2(1660f, 540f));
        Assert.Equal([_item.SceneObject], _dropped);
        Assert.Equal(DropTarget.State.Regular, _near.CurrentState);
        Assert.Equal(DropTarget.State.Regular, _far.CurrentState);
    }

    [Theory]
    [InlineData(DropDownScrollRectInitialize.ValuePosition.Top, 200f)]
    [InlineData(DropDownScrollRectInitialize.ValuePosition.Middle, 120f)]
    [InlineData(DropDownScrollRectInitialize.ValuePosition.Bottom, 40f)]
    public void DropDownListOpensAtTheSelectedOption(DropDownScrollRectInitialize.ValuePosition place, float expected)
    {
        UiRect view = Child(Canvas.Transform, 300f, 200f);
        view.SceneObject.SetActive(false);
        var start = view.SceneObject.AddComponent<DropDownScrollRectInitialize>();
        start._dropDown = Child(Canvas.Transform, 300f, 40f).SceneObject.AddComponent<DropDown>();
        for (int i = 0; i < 10; i++)
            start._dropDown.Options.Add(new DropDownOption($"{i}"));
        start._dropDown.Value = 5;
        start._rootTransfom = Child(view, 300f, 400f);
        start._dropDownItem = Child(view, 300f, 40f);
        start._initialPos = place;
        view.SceneObject.SetActive(true);
        Assert.Equal(expected, start._rootTransfom.AnchoredPosition.Y);
    }

    private void Drag(params Vector2[] way)
    {
        Input.Mouse = way[0];
        Press();
        foreach (Vector2 point in way.AsSpan(1))
        {
            Input.Mouse = point;
            GameLoop.Step();
        }
        GameLoop.Step();
    }

    private DropTarget AddTarget(float x)
    {
        var target = AddImage(Canvas.Transform, x).SceneObject.AddComponent<DropTarget>();
        target.ObjectDropped += _dropped.Add;
        return target;
    }

    private static UiRect AddImage(Transform parent, float x)
    {
        UiRect rect = Child(parent, 200f, 100f);
        rect.AnchoredPosition = new Vector2(x, 0f);
        rect.SceneObject.AddComponent<Image>().BlocksPointers = true;
        return rect;
    }

    private sealed class Listener : Component, IBeginDragHandler, IDragHandler, IEndDragHandler
    {
        public int Begun;
        public int Ended;

        public void OnBeginDrag(PointerEventData data) => Begun++;

        public void OnEndDrag(PointerEventData data) => Ended++;

        public void OnDrag(PointerEventData data) { }
    }
}
