using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A track's name, map and facts.</summary>
internal static class TrackPanel
{
    private const float RowWidth = 470f;
    private const float RowHeight = 52f;

    public static MainMenuUITrackData Add(Component parent, out VerticalLayout facts)
    {
        UiRect box = UiKit.Box(parent, "Track").Fill();
        var data = box.SceneObject.AddComponent<MainMenuUITrackData>();
        data._panelRootObject = box.SceneObject;
        Image shade = UiKit
            .Shape(box, UiShapes.Fade, UiStyle.Ink.WithAlpha(0.88f), "Shade")
            .At(UiAnchor.MiddleLeft, -40f, 0f, 1190f, 1600f);
        shade.Transform.LocalEulerAngles = new Vector3(0f, 0f, 180f);
        shade.UiRect.Pivot = new Vector2(1f, 0.5f);

        Image mark = UiKit.Shape(box, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -190f, 14f, 112f);
        mark.Slant = UiStyle.Slant;
        data._trackNameText = UiKit
            .Text(box, new TypeStyle(UiStyle.Display, 100f), "")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 56f, -184f, 1100f, 124f);
        data._trackFlagImage = UiKit
            .Shape(box, null, Color.White.WithAlpha(0f), "Flag")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 46f, -322f, 60f, 40f);
        data._trackLocationText = UiKit
            .Text(box, UiStyle.Heading, "", UiStyle.Text)
            .At(UiAnchor.TopLeft, UiStyle.Margin + 124f, -316f, 700f, 52f);
        data._trackShapeImage = UiKit
            .Shape(box, null, Color.White.WithAlpha(0f), "Course")
            .At(UiAnchor.TopRight, -UiStyle.Margin - 20f, -90f, 360f, 360f);
        data._trackShapeImage.SceneObject.AddComponent<Shadow>().EffectDistance = new Vector2(5f, -5f);

        facts = UiKit.Column(box, 6f).At(UiAnchor.TopLeft, UiStyle.Margin + 20f, -410f, RowWidth, 460f);
        Label type = AddFact(facts, "LOADING_TRACK_TYPE");
        data._trackTypeText = type.SceneObject.AddComponent<LocalizedRichText>();
        data._trackLengthText = AddFact(facts, "LOADING_LENGTH");
        data._trackNumberOfTurns = AddFact(facts, "LOADING_TURNS");
        data._trackLapRecord = AddFact(facts, "LOADING_BEST_LAP");
        data._personalBestTopSpeed = AddFact(facts, "LOADING_TOP_SPEED");
        return data;
    }

    /// <summary>Adds a line with a name on the left and a value on the right.</summary>
    public static Label AddFact(VerticalLayout facts, string name)
    {
        Image row = UiKit.Panel(facts, UiStyle.Ink.WithAlpha(0.55f), UiStyle.Slant, name: name).Sized(RowWidth, RowHeight);
        UiKit.Text(row, UiStyle.Small, "", UiStyle.Muted).Fill(24f, 0f, 200f).WithText(name);
        return UiKit.Text(row, UiStyle.Action, "", UiStyle.Text, UiAnchor.MiddleRight).Fill(180f, 0f, 24f);
    }
}
