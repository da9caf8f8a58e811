using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The page for choosing a car. The selected car is shown behind it.</summary>
internal sealed class GaragePage : IScreenTexts
{
    private const float Bottom = PageBar.Height + 28f;
    private const float CardWidth = 230f;
    private const float CardHeight = 124f;
    private const float TakeWidth = 380f;
    private const float FigureHeight = 60f;
    private const float ChoiceHeight = 70f;

    public static GameText[] Texts =>
        [
            new("GARAGE_TITLE", "Garage", "Garage", "Garage", "Garaje", "Garage"),
            new("GARAGE_SEASON_CARS", "Season %%year%%", "Saison %%year%%", "Saison %%year%%", "Temporada %%year%%", "Stagione %%year%%"),
            new("GARAGE_ACADEMY_CARS", "Driving academy", "École de pilotage", "Rennakademie", "Escuela de pilotos", "Scuola piloti"),
            new("GARAGE_ACADEMY_CAR", "ACADEMY", "ACADÉMIE", "AKADEMIE", "ACADEMIA", "ACCADEMIA"),
            new("GARAGE_SPECIAL_CAR", "SPECIAL", "SPÉCIALE", "SONDERMODELL", "ESPECIAL", "SPECIALE"),
            new("GARAGE_TAKE", "Choose this car", "Prendre cette voiture", "Dieses Auto nehmen", "Elegir este coche", "Scegli questa auto"),
            new("GARAGE_BUY", "Buy for %%price%%", "Acheter : %%price%%", "Kaufen: %%price%%", "Comprar: %%price%%", "Compra: %%price%%"),
            new("GARAGE_OFFER", "View offer", "Voir l’offre", "Angebot ansehen", "Ver la oferta", "Vedi l’offerta"),
            new("GARAGE_CLOSE_UP", "Close-up", "Voir de près", "Aus der Nähe", "Ver de cerca", "Da vicino"),
            new(
                "GARAGE_ZOOM",
                "Zoom in or out",
                "Zoom avant ou arrière",
                "Vergrößern oder verkleinern",
                "Acercar o alejar",
                "Avvicina o allontana"
            ),
            new("GARAGE_SPEED", "Top speed", "Vitesse de pointe", "Spitzentempo", "Velocidad máxima", "Velocità massima"),
            new("GARAGE_ACCELERATION", "0–%%speed%%"),
            new("GARAGE_BRAKES", "%%speed%%–0"),
            new(
                "GARAGE_GRIP",
                "Grip at %%speed%%",
                "Adhérence à %%speed%%",
                "Haftung bei %%speed%%",
                "Agarre a %%speed%%",
                "Aderenza a %%speed%%"
            ),
            new("GARAGE_TEST_DRIVE", "Test drive", "Essai", "Probefahrt", "Probar", "Prova"),
            new("GARAGE_TAKEN", "Your car", "Votre voiture", "Dein Auto", "Tu coche", "La tua auto"),
        ];

    /// <summary>Adds the page and returns its rows of controls.</summary>
    public static Transform[] Add(UIMainMenu menu, out CustoPanelPreviewer panel, out GarageCloseUpPanel closeUp)
    {
        UiRect page = UiKit.Box(menu, "Garage").Fill();
        UiRect box = UiKit.Box(page, "Cars").Fill();
        panel = page.SceneObject.AddComponent<CustoPanelPreviewer>();
        panel._previewPart = box.SceneObject;
        panel._currentYearCarsCategoryString = "GARAGE_SEASON_CARS";
        panel._customCarsCategoryString = "GARAGE_ACADEMY_CARS";
        panel._customisableChassisString = "GARAGE_ACADEMY_CAR";
        panel._specialChassisString = "GARAGE_SPECIAL_CAR";
        DuelPages.ShadeLeft(box);
        (Label category, Label name) = PageTitle.Add(box);
        panel._carCategoryText = category.WithText("GARAGE_SEASON_CARS").Localized();
        panel._carNameText = name.WithText("GARAGE_ACADEMY_CAR").Localized();
        panel._carCodeText = UiKit
            .Text(box, UiStyle.Heading, "", UiStyle.Muted)
            .At(UiAnchor.TopLeft, UiStyle.Margin + 34f, -MenuHeader.Height - 194f, 800f, 52f);

        AddStatistics(box, panel);
        panel._carNumberText = UiKit
            .Text(box, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.BottomRight, -UiStyle.Margin - 16f, Bottom + CardHeight + 40f, 200f, 44f);
        HorizontalLayout row = UiKit.Row(box, UiStyle.SmallGap);
        row.UiRect.Pivot = new Vector2(0.5f, 0f);
        row.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, Bottom), new Vector2(-2f * UiStyle.Margin, CardHeight + 28f));
        // If only one of the buttons is visible, it is centred vertically.
        UiRect place = UiKit.Box(row, "Choice").Sized(TakeWidth, CardHeight + 28f);
        VerticalLayout choice = UiKit.Column(place, CardHeight + 28f - 2f * ChoiceHeight, UiAnchor.MiddleLeft).Fill();
        Button take = UiKit.Button(choice, "", isMain: true).Sized(TakeWidth, ChoiceHeight).OnClick(panel.OnSubmit).WithText("GARAGE_TAKE");
        panel._selectButton = take.SceneObject;
        Button buy = UiKit
            .Button(choice, "", isMain: true)
            .Sized(TakeWidth, ChoiceHeight)
            .OnClick(panel.OnBuyButtonClicked)
            .WithText("GARAGE_BUY");
        panel._buyButton = buy.SceneObject;
        panel._buyButtonText = buy.GetLabel().Localized();
        panel._lockedCar = UiKit
            .Shape(box, UiShapes.Lock, UiStyle.Gold, "Locked")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -MenuHeader.Height - 36f, 38f, 38f);
        panel._selectedCarIcon = UiKit
            .Shape(box, UiShapes.Check, UiStyle.Good, "Own")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -MenuHeader.Height - 36f, 38f, 38f);
        panel._selectedLabel = UiKit
            .Text(choice, UiStyle.Heading, "", UiStyle.Good, UiAnchor.MiddleCenter)
            .Sized(TakeWidth, ChoiceHeight)
            .WithText("GARAGE_TAKEN")
            .SceneObject;
        UiKit.Button(choice, "").Sized(TakeWidth, ChoiceHeight).OnClick(panel.OnTestDriveClick).WithText("GARAGE_TEST_DRIVE");
        panel._leftArrowButton = AddArrow(row, isForward: false, panel.OnLeftScrollingClick);
        panel._carList = row.LongRow(out GarageCarItem card, CardWidth, CardHeight + 28f);
        panel._carList._scrollRect!.Sized(height: CardHeight + 28f, flexible: 1f);
        Fill(card, panel);
        panel._rightArrowButton = AddArrow(row, isForward: true, panel.OnRightScrollingClick);
        closeUp = panel._closeUpPanel = AddCloseUp(menu);
        // The buttons are stacked, because further to the right they would cover the car.
        UiRect looks = AddLooks(0f);
        UiRect offers = AddLooks(UiStyle.ButtonHeight + UiStyle.SmallGap);
        panel._closeUpButton = UiKit.Button(looks, "").Fill().OnClick(panel.OnCloseUpClick).WithText("GARAGE_CLOSE_UP");
        panel._customizeButton = UiKit
            .Button(offers, "", isMain: true)
            .Fill()
            .OnClick(panel.OnCustomizationLocationsClicked)
            .WithText("PAINT_OPEN")
            .SceneObject;
        panel._infoButton = UiKit.Button(offers, "").Fill().OnClick(panel.OnInfoButtonClicked).WithText("GARAGE_OFFER").SceneObject;
        buy.AsPayButton(panel._infoButton.GetComponent<Button>()!);
        PaintShop.AddTo(page, panel);
        panel._defaultSelectable = panel._rightArrowButton.SceneObject;
        return [offers.Transform, looks.Transform, row.Transform];

        UiRect AddLooks(float up) =>
            UiKit
                .Box(box, "Looks")
                .At(UiAnchor.BottomLeft, UiStyle.Margin, Bottom + CardHeight + 40f + up, TakeWidth, UiStyle.ButtonHeight);
    }

    /// <summary>Uses automatic navigation for the page's controls, because the available ones differ between cars.</summary>
    public static void ConnectCards(CustoPanelPreviewer panel)
    {
        Selectable card = panel._carList!._itemTemplate!.GetComponentInChildren<GarageCarItem>(includeInactive: true)!;
        Selectable[] controls =
        [
            panel._leftArrowButton,
            panel._rightArrowButton,
            card,
            panel._closeUpButton!,
            panel._customizeButton!.GetComponent<Selectable>()!,
            panel._infoButton!.GetComponent<Selectable>()!,
            .. panel._selectButton.Transform.Parent!.GetComponentsInChildren<Selectable>(includeInactive: true),
        ];
        foreach (Selectable control in controls)
            control.Navigation = new Navigation { Mode = NavigationMode.Automatic };
    }

    /// <summary>Adds a loading indicator that is shown until the selected car has loaded.</summary>
    public static SceneObject AddWait(CustoPanelPreviewer panel)
    {
        SceneObject wait = UiKit
            .Spinner(UiKit.Box(panel, "Wait").At(UiAnchor.TopCenter, 60f, -MenuHeader.Height - 60f, 72f, 72f), UiStyle.Gold)
            .Fill()
            .SceneObject;
        wait.SetActive(false);
        return wait;
    }

    /// <summary>Adds the close-up of the car. Keys can't select its button, because the arrow keys turn the camera.</summary>
    private static GarageCloseUpPanel AddCloseUp(UIMainMenu menu)
    {
        UiRect box = UiKit.Box(menu, "Close-up").Fill();
        // Accepts input while the rest of the menu is disabled.
        box.SceneObject.AddComponent<CanvasGroup>()._ignoresParents = true;
        var panel = box.SceneObject.AddComponent<GarageCloseUpPanel>();
        Button zoom = UiKit
            .Button(box, "")
            .At(UiAnchor.BottomLeft, UiStyle.Margin, UiStyle.Margin, 520f, UiStyle.ButtonHeight)
            .OnClick(panel.OnZoomPressed)
            .WithText("GARAGE_ZOOM");
        zoom.Navigation = new Navigation { Mode = NavigationMode.None };
        panel._defaultSelectable = zoom.SceneObject;
        box.SceneObject.SetActive(false);
        return panel;
    }

    private static void AddStatistics(UiRect box, CustoPanelPreviewer panel)
    {
        string[] names = ["GARAGE_SPEED", "GARAGE_ACCELERATION", "GARAGE_BRAKES", "GARAGE_GRIP"];
        VerticalLayout column = UiKit
            .Column(box, 2f)
            .At(UiAnchor.TopRight, -UiStyle.Margin, -MenuHeader.Height - 16f, 400f, 4f * FigureHeight + 6f);
        panel._figures = column.SceneObject.AddComponent<GarageStatistics>();
        UiRect[] rows = names
            .Select(name => UiKit.Panel(column, UiStyle.Ink.WithAlpha(0.55f), UiStyle.Slant, name: name).Sized(height: FigureHeight).UiRect)
            .ToArray();
        panel._figures._values = rows.Select(
                (row, i) =>
                {
                    Label name = UiKit
                        .Fit(UiKit.Text(row, UiStyle.Small, "", UiStyle.Muted))
                        .At(UiAnchor.TopLeft, 28f, -6f, 220f, 30f)
                        .WithText(names[i]);
                    if (i > 0)
                        panel._figures._speedNames = [.. panel._figures._speedNames, name.Localized()];
                    return UiKit
                        .Text(row, UiStyle.Action, "", alignment: UiAnchor.MiddleRight)
                        .At(UiAnchor.TopRight, -22f, -4f, 150f, 34f)
                        .AnimatesNumber();
                }
            )
            .ToArray();
        panel._figures._gauges = rows.Select(static row => UiKit.Column(row).At(UiAnchor.BottomCenter, 10f, 2f, 356f, 18f).Comparison())
            .ToArray();
    }

    private static void Fill(GarageCarItem card, CustoPanelPreviewer panel)
    {
        card._panel = panel;
        card.OnClick(card.OnClick);
        Image light = UiKit.Shape(card, null, Color.Clear, "Light").At(UiAnchor.BottomCenter, -12f, 0f, CardWidth - 12f, 7f);
        light.Slant = UiStyle.Slant;
        card._light = light.Colors(UiStyle.Accent, Color.Clear);
        card._teamColor = UiKit.Shape(card, null, UiStyle.Line, "Team").At(UiAnchor.MiddleLeft, 10f, 0f, 8f, CardHeight - 24f);
        card._teamColor.Slant = UiStyle.Slant;
        card._picture = UiKit
            .Shape(card, null, Color.White.WithAlpha(0f), "Car")
            .At(UiAnchor.TopCenter, 4f, -2f, CardWidth - 44f, CardHeight - 36f);
        card._picture.KeepsAspectRatio = true;
        card._name = UiKit
            .Fit(UiKit.Text(card, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, -4f, 9f, CardWidth - 48f, 32f);
        card._ownMark = UiKit.Shape(card, UiShapes.Disc, UiStyle.Good, "Own").At(UiAnchor.TopRight, -10f, -8f, 16f, 16f).SceneObject;
    }

    private static Button AddArrow(Component row, bool isForward, Action pressed)
    {
        Button button = UiKit.Button(row, "").Sized(72f, UiStyle.ButtonHeight).OnClick(pressed);
        Image sign = UiKit.Shape(button, UiShapes.Next, UiStyle.Text, "Sign").At(UiAnchor.MiddleCenter, 0f, 0f, 44f, 44f);
        if (!isForward)
            sign.Transform.LocalEulerAngles = new Vector3(0f, 0f, 180f);
        return button;
    }
}
