using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>
/// The page of the options menu on which players choose a flag, by continent. In the main menu, they choose it on the player's page instead.
/// </summary>
internal sealed class FlagsPage : IScreenTexts
{
    public const float FullWidth = 1300f;

    private const float Height = 400f;
    private const float CellWidth = 170f;
    private const float CellHeight = 130f;

    // Names of the continents, in the order of the Continent enum.
    private static readonly GameText[] _names =
    [
        new("FLAGS_AFRICA", "Africa", "Afrique", "Afrika", "África", "Africa"),
        new("FLAGS_AMERICA", "America", "Amérique", "Amerika", "América", "America"),
        new("FLAGS_ASIA", "Asia", "Asie", "Asien", "Asia", "Asia"),
        new("FLAGS_EUROPE", "Europe", "Europe", "Europa", "Europa", "Europa"),
        new("FLAGS_OCEANIA", "Oceania", "Océanie", "Ozeanien", "Oceanía", "Oceania"),
    ];

    private static readonly GameText _picture = new(
        "FLAGS_SOCIAL_PICTURE",
        "Show my picture instead",
        "Montrer plutôt ma photo",
        "Lieber mein Bild zeigen",
        "Mostrar mi foto",
        "Mostra la mia foto"
    );

    public static GameText[] Texts => [.. _names, _picture];

    public static FlagsPanel Add(Component parent, float width = FullWidth)
    {
        UiRect box = UiKit.Box(parent, "Flags").At(UiAnchor.MiddleCenter, 0f, 0f, width, Height);
        var panel = box.SceneObject.AddComponent<FlagsPanel>();
        panel._category = UIOptionMenu.OptionCategory.Flags;
        panel._selectedNormal = UiShapes.Round;
        panel._uncutNormal = UiShapes.Outline;
        panel._leftNormal = UiShapes.Outline;
        panel._rightNormal = UiShapes.Outline;
        panel._bothSideNormal = UiShapes.Outline;
        panel._selectedPressed = panel._uncutPressed = panel._leftPressed = panel._rightPressed = panel._bothSidePressed = UiShapes.Round;
        HorizontalLayout tabs = UiKit.Row(box, UiStyle.SmallGap).At(UiAnchor.TopLeft, 0f, 0f, width, UiStyle.ButtonHeight);
        for (int i = 0; i < _names.Length; i++)
        {
            ButtonClassic button = UiKit
                .Button(tabs, "")
                .Sized((width - (_names.Length - 1) * UiStyle.SmallGap) / _names.Length, UiStyle.ButtonHeight)
                .OnClick(panel.OnTabPressed, i)
                .WithText(_names[i].Id);
            var tab = button.SceneObject.AddComponent<FlagsContinentPanel>();
            tab._continent = (Continent)i;
            tab._button = button;
            panel._panels.Add(tab);
        }
        UiRect row = UiKit.Box(box, "Countries").At(UiAnchor.TopLeft, 0f, -UiStyle.ButtonHeight - UiStyle.Gap, width, CellHeight + 28f);
        panel._gridLayout = row.LongRow(out FlagItem cell, CellWidth, CellHeight + 28f);
        panel._gridLayout._scrollRect!.Fill();
        cell._panel = panel;
        cell.OnClick(cell.OnClick);
        cell._flagImage = UiKit.Shape(cell, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.MiddleCenter, 0f, 0f, 108f, 72f);
        cell._highlightImage = UiKit.Shape(cell, UiShapes.Ticked, UiStyle.Good, "Chosen").At(UiAnchor.BottomRight, -16f, 10f, 34f, 34f);
        ButtonClassic picture = UiKit
            .Button(box, "")
            .At(UiAnchor.BottomLeft, 0f, 0f, 520f, UiStyle.ButtonHeight)
            .OnClick(panel.OnDisplaySocialPictureButtonPressed)
            .WithText(_picture.Id);
        panel._displaySocialPictureCheck = UiKit
            .Shape(picture, UiShapes.Ticked, UiStyle.Good, "Chosen")
            .At(UiAnchor.MiddleRight, -24f, 0f, 34f, 34f);
        return panel;
    }
}
