using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Where the player walks through the cars. The one that he looks at stands behind the page.</summary>
internal sealed class GaragePage : IScreenTexts
{
    private const float Bottom = PageBar.Height + 28f, ArrowsWidth = 360f;

    public static GameText[] Texts =>
    [
        new("GARAGE_TITLE", "Garage", "Garage", "Garage", "Garaje", "Garage"),
        new("GARAGE_SEASON_CARS", "Season %%year%%", "Saison %%year%%", "Saison %%year%%", "Temporada %%year%%", "Stagione %%year%%"),
        new("GARAGE_ACADEMY_CARS", "Driving academy", "École de pilotage", "Fahrschule", "Escuela de pilotos", "Scuola piloti"),
        new("GARAGE_ACADEMY_CAR", "ACADEMY", "ACADÉMIE", "AKADEMIE", "ACADEMIA", "ACCADEMIA"),
        new("GARAGE_TAKE", "Take this car", "Prendre cette voiture", "Dieses Auto nehmen", "Elegir este coche", "Scegli questa auto"),
        new("GARAGE_TEST_DRIVE", "Test drive", "Essai", "Probefahrt", "Probar", "Prova"),
        new("GARAGE_TAKEN", "Your car", "Votre voiture", "Dein Auto", "Tu coche", "La tua auto"),
    ];

    /// <summary>Answers the rows of controls.</summary>
    public static Transform[] Add(UIMainMenu menu, out CustoPanelPreviewer panel)
    {
        UiRect box = UiKit.Box(menu, "Garage").Fill();
        panel = box.SceneObject.AddComponent<CustoPanelPreviewer>();
        (panel._currentYearCarsCategoryString, panel._customCarsCategoryString, panel._customisableChassisString) =
            ("GARAGE_SEASON_CARS", "GARAGE_ACADEMY_CARS", "GARAGE_ACADEMY_CAR");
        DuelPages.ShadeLeft(box);
        UiKit.Shape(box, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -MenuHeader.Height - 82f, 14f, 100f).Slant = UiStyle.Slant;
        panel._carCategoryText = UiKit.Text(box, UiStyle.Action, "", UiStyle.Gold)
            .At(UiAnchor.TopLeft, UiStyle.Margin + 62f, -MenuHeader.Height - 34f, 800f, 44f).Says("GARAGE_SEASON_CARS").Localized();
        panel._carNameText = UiKit.Text(box, new TypeStyle(UiStyle.Display, 92f), "")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 52f, -MenuHeader.Height - 76f, 1000f, 112f).Says("GARAGE_ACADEMY_CAR").Localized();
        panel._carCodeText = UiKit.Text(box, UiStyle.Heading, "", UiStyle.Quiet)
            .At(UiAnchor.TopLeft, UiStyle.Margin + 34f, -MenuHeader.Height - 194f, 800f, 52f);

        HorizontalLayout row = UiKit.Row(box, UiStyle.SmallGap).At(UiAnchor.BottomLeft, UiStyle.Margin, Bottom, 1160f, UiStyle.ButtonHeight);
        panel._leftArrowButton = AddArrow(row, isForward: false, panel.OnLeftScrollingClick);
        panel._carNumberText = UiKit.Text(row, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter).Sized(120f, UiStyle.ButtonHeight);
        panel._rightArrowButton = AddArrow(row, isForward: true, panel.OnRightScrollingClick);
        Button take = UiKit.Button(row, "", isMain: true).Sized(420f, UiStyle.ButtonHeight).Calls(panel.OnSubmit).Says("GARAGE_TAKE");
        panel._selectButton = take.SceneObject;
        panel._selectedLabel = UiKit.Text(row, UiStyle.Heading, "", UiStyle.Good).Sized(420f, UiStyle.ButtonHeight).Says("GARAGE_TAKEN").SceneObject;
        UiKit.Button(row, "").Sized(320f, UiStyle.ButtonHeight).Calls(panel.OnTestDriveClick).Says("GARAGE_TEST_DRIVE");
        panel._defaultSelectable = panel._rightArrowButton.SceneObject;
        return [row.Transform];
    }

    private static Button AddArrow(Component row, bool isForward, Action pressed)
    {
        Button button = UiKit.Button(row, "").Sized(96f, UiStyle.ButtonHeight).Calls(pressed);
        Image sign = UiKit.Shape(button, UiShapes.Next, UiStyle.Text, "Sign").At(UiAnchor.MiddleCenter, 0f, 0f, 44f, 44f);
        if (!isForward) sign.Transform.LocalEulerAngles = new Vector3(0f, 0f, 180f);
        return button;
    }
}
