using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>Objects that can be dragged: car parts, a note, and the rows of a list.</summary>
internal sealed class CarriedThings : GameScreen
{
    private const float Size = 150f;

    public override string Shows =>
        "parts that are dragged to one of two slots, a note that can be dropped anywhere, and rows that a swipe to the right ticks off";

    protected override void Show()
    {
        VerticalLayout[] columns = new PageFrame(Place, "MENU_RACE").Columns(1f, 1f);
        HorizontalLayout parts = UiKit.Row(columns[0]).Sized(height: Size);
        HorizontalLayout places = UiKit.Row(columns[0]).Sized(height: Size + 40f);
        foreach (Color color in new[] { UiStyle.Accent, UiStyle.Sky, UiStyle.Good })
            AddPart(parts, color);
        for (int i = 0; i < 2; i++)
            AddPlace(places);

        Image note = UiKit.Panel(Place, UiStyle.Gold, throwsShadow: true, name: "Note").At(UiAnchor.BottomLeft, 200f, 240f, 260f, 120f);
        note.BlocksPointers = true;
        note.SceneObject.AddComponent<DraggableUI>();

        GridLayoutGroupDynamic rows = columns[1].LongList(out ButtonDrag row);
        row._scrollRectParent = rows._scrollRect;
        UiKit.Text(row, UiStyle.Number, "", UiStyle.Gold).Fill(UiStyle.Gap);
        UiKit.Shape(row, UiShapes.Ticked, UiStyle.Good, "Done").At(UiAnchor.MiddleRight, -40f, 0f, 36f, 36f);
        var done = new HashSet<int>();
        rows.InitCell += (cell, item) =>
        {
            ButtonDrag shown = cell.GetComponent<ButtonDrag>()!;
            shown.ItemIndex = item;
            shown.GetLabel().Text = $"{item + 1}";
            shown.Transform.Find("Done")!.SceneObject.SetActive(done.Contains(item));
            shown.onDrag.RemoveAllListeners();
            shown.onDrag.AddListener(() =>
            {
                done.Add(item);
                rows.RefreshItems();
            });
        };
        rows.NbVirtualChildren = 40;
    }

    /// <summary>Adds a part that can be dragged in any direction.</summary>
    private static void AddPart(Component row, Color color)
    {
        UiRect holder = UiKit.Box(row, "Part").Sized(Size, Size);
        Image face = UiKit.Panel(holder, color, name: "Face").Fill();
        face.BlocksPointers = true;
        var part = holder.SceneObject.AddComponent<Draggable>();
        part._dragabbleTransform = face.UiRect;
        part._dragDirectionTolerance = 180f;
        part._enableTapTapDraggable = true;
        part._selectionFrameTemplate = UiKit
            .Shape(holder, UiShapes.Outline, UiStyle.Text, "Chosen")
            .Fill(-8f, -8f, -8f, -8f)
            .AsTemplate()
            .UiRect;
    }

    private static void AddPlace(Component row)
    {
        Image place = UiKit.Panel(row, UiStyle.Ink, name: "Place").Sized(Size + 40f, Size + 40f);
        place.BlocksPointers = true;
        Image content = UiKit.Panel(place, UiStyle.Line, name: "Held").Fill(20f, 20f, 20f, 20f);
        var target = place.SceneObject.AddComponent<DropTarget>();
        target.ActiveTransformEligible = Edge(UiStyle.Muted);
        target.ActiveTransformHighlighted = Edge(UiStyle.Gold);
        target.ObjectDropped += part => content.Color = part!.GetComponentInChildren<Image>(includeInactive: true)!.Color;

        SceneObject Edge(Color color) => UiKit.Shape(place, UiShapes.Outline, color, "Edge").Fill().AsTemplate().SceneObject;
    }
}
