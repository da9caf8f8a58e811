using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Small icons that show an explanation when they are pressed.</summary>
internal static class Tooltips
{
    public const float Size = 28f;

    private const float Width = 440f;
    private const float Height = 116f;

    /// <summary>Adds an icon that opens an explanation. Widgets that are added to the screen later cover the explanation.</summary>
    public static Component Add(Component parent, TooltipType type)
    {
        Image disc = UiKit.Shape(parent, UiShapes.Ring, UiStyle.Muted, $"{type}?");
        UiKit.Text(disc, UiStyle.Small, "?", UiStyle.Muted, UiAnchor.MiddleCenter).Fill();
        Explain(disc, type, UiKit.Panel(disc, UiStyle.Raised, name: "Inset").At(UiAnchor.TopCenter, 0f, -Size - 22f, Width, Height));
        return disc;
    }

    /// <summary>Makes a press on the icon open the note. The next press elsewhere closes it.</summary>
    public static ButtonClassic Explain(Image sign, TooltipType type, Image note)
    {
        var bubble = sign.SceneObject.AddComponent<TooltipBubble>();
        ButtonClassic button = UiKit.Control<ButtonClassic>(sign);
        bubble._tooltipType = type;
        bubble._bubbleGo = sign.SceneObject;
        bubble._button = button;
        // With navigation, keys would stop at all of these icons.
        button.Navigation = default;
        bubble._insetText = UiKit.Paragraph(note, UiStyle.Small, alignment: UiAnchor.MiddleLeft).Fill(22f, 10f, 22f, 10f);
        bubble._insetGo = note.SceneObject;
        bubble._insetGo.SetActive(false);
        return button;
    }

    /// <summary>Adds a note that another control opens. The next press closes it.</summary>
    public static Image AddNote(Component parent, string text)
    {
        Image note = UiKit.Panel(parent, UiStyle.Raised, name: "Note");
        UiKit.Fit(UiKit.Paragraph(note, UiStyle.Small, alignment: UiAnchor.MiddleLeft)).Fill(22f, 10f, 22f, 10f).WithText(text);
        note.SceneObject.AddComponent<TooltipBubble>()._insetGo = note.SceneObject;
        note.SceneObject.SetActive(false);
        return note;
    }
}
