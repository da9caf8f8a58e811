/*
 * Builds the card that presents one driver and returns the component that controls it. Add creates
 * the panel, places each image and label at fixed offsets from its corners and edges, and stores
 * them in the component's fields. Names and values start empty, the safety rating shows a question
 * mark and the pictures are transparent, so the card has no driver data until other code fills
 * those fields.
 */
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Transition.UI;

namespace Zorvik.Assets.Ui;

/// <summary>Shows a driver's helmet, flag, name, number, cups and safety rating.</summary>
internal static class DriverCard
{
    /// <summary>
    /// The offsets in Add are made for this size. For example, the name ends at 216 + 280 = 496 and
    /// the racing number starts at 660 - 34 - 120 = 506, so a narrower card would make them
    /// overlap.
    /// </summary>
    public const float Width = 660f;
    public const float Height = 176f;

    /// <summary>
    /// The name is that of the scene object, not the driver's. Add doesn't size or place the panel
    /// itself.
    /// </summary>
    public static LoadingScreenPlayerPresentation Add(Component parent, string name = "Driver")
    {
        Image panel = UiKit.Panel(parent, UiStyle.Ink.WithAlpha(0.86f), UiStyle.Slant, name: name);
        var card = panel.SceneObject.AddComponent<LoadingScreenPlayerPresentation>();
        card._safetyGoodColor = UiStyle.Good;
        card._safetyMiddleColor = UiStyle.Gold;
        card._safetyBadColor = UiStyle.Accent;
        card._safetyDarkTextColor = UiStyle.Ink;

        Image bar = UiKit.Shape(panel, null, UiStyle.Accent, "Team").At(UiAnchor.MiddleLeft, 18f, 0f, 12f, Height);
        bar.Slant = UiStyle.Slant;
        card._separatorColor = bar.SceneObject.AddComponent<VIPImageMaterialChanger>();
        card._separatorColor._target = bar;
        // Repeats the colour the bar was created with; change both together.
        card._separatorColor._standardColor = UiStyle.Accent;

        card._gamertagUI = panel.SceneObject.AddComponent<GamertagUI>();
        // Has no sprite yet and is fully transparent, because an image without one would show as a
        // plain rectangle. The badge, helmet and flag start the same way.
        card._gamertagUI._bannerImage = UiKit
            .Shape(panel, null, Color.White.WithAlpha(0f), "Banner")
            .At(UiAnchor.TopLeft, 204f, -16f, 300f, 56f);
        card._gamertagUI._bannerImage.Slant = UiStyle.Slant;
        card._gamertagUI._badgeImage = UiKit
            .Shape(panel, null, Color.White.WithAlpha(0f), "Badge")
            .At(UiAnchor.TopLeft, 400f, -75f, 36f, 36f);
        card._helmetImage = UiKit.Shape(panel, null, Color.White.WithAlpha(0f), "Helmet").At(UiAnchor.MiddleLeft, 48f, 0f, 146f, 146f);
        card._playerNameText = UiKit.Fit(UiKit.Text(panel, UiStyle.Heading, "")).At(UiAnchor.TopLeft, 216f, -18f, 280f, 52f);
        card._racingNumberText = UiKit
            .Text(panel, new TypeStyle(UiStyle.Digits, 62f), "", UiStyle.Text.WithAlpha(0.9f), UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -34f, -12f, 120f, 66f);
        card._flagImage = UiKit.Shape(panel, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.TopLeft, 216f, -76f, 45f, 30f);
        card._shortNameText = UiKit.Text(panel, UiStyle.Action, "", UiStyle.Muted).At(UiAnchor.TopLeft, 274f, -73f, 160f, 36f);

        // The width of 166 is exactly the two labels of 78 plus the row's gap of 10.
        card._cupValueText = AddValue(panel, "LOADING_CUPS", 216f, 166f);
        UiKit.Text(panel, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.BottomLeft, 388f, 18f, 110f, 36f).WithText("LOADING_SAFETY");
        // Built without AddValue because this value sits on its own coloured panel, which the
        // component needs as well as the label.
        card._safetyBG = UiKit.Panel(panel, UiStyle.Muted, UiStyle.Slant, name: "Safety").At(UiAnchor.BottomLeft, 506f, 18f, 78f, 38f);
        card._safetyValueText = UiKit.Text(card._safetyBG, UiStyle.Action, "?", UiStyle.Ink, UiAnchor.MiddleCenter).Fill();
        return card;
    }

    /// <summary>Adds a number with its name to the left.</summary>
    private static Label AddValue(Image panel, string name, float x, float width)
    {
        // The row places the two labels side by side. Only the value's label is returned, since
        // the name is set here once.
        HorizontalLayout row = UiKit.Row(panel, 10f).At(UiAnchor.BottomLeft, x, 18f, width, 38f);
        UiKit.Text(row, UiStyle.Small, "", UiStyle.Muted).Sized(78f, 38f).WithText(name);
        return UiKit.Text(row, UiStyle.Action, "", UiStyle.Gold).Sized(78f, 38f);
    }
}
