using DeduzazovudIrad;
using VehicleDealerInternal;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using Zorvik.Vehicle;

namespace Zorvik.Assets.Screens;

/// <summary>The car dealer's screens.</summary>
internal sealed class CarDealerScreen : IScreenTexts
{
    private const float BuyWidth = 420f;
    private const float ArrowSize = 96f;
    private const float StandWidth = 300f;
    private const float ExtrasHeight = 84f;

    public static GameText[] Texts =>
        [
            new("CARDEALER_BUY", "Buy", "Acheter", "Kaufen", "Comprar", "Acquista"),
            new(
                "CARDEALER_LOCKED",
                "Not for sale yet",
                "Pas encore en vente",
                "Noch nicht zu kaufen",
                "Aún no está a la venta",
                "Non ancora in vendita"
            ),
            new("CARDEALER_GIFT", "Collect your gift", "Prendre votre cadeau", "Geschenk abholen", "Recoger tu regalo", "Ritira il regalo"),
            new(
                "CARDEALER_WITH_PART",
                "Includes a part: %%partName%% (%%rarity%%)",
                "Avec une pièce : %%partName%% (%%rarity%%)",
                "Mit einem Teil: %%partName%% (%%rarity%%)",
                "Con una pieza: %%partName%% (%%rarity%%)",
                "Con un pezzo: %%partName%% (%%rarity%%)"
            ),
            new(
                "CARDEALER_OPENS",
                "Unlocks the championship “%%championshipName%%”",
                "Vous ouvre le championnat « %%championshipName%% »",
                "Lässt dich in die Meisterschaft „%%championshipName%%“",
                "Te abre el campeonato «%%championshipName%%»",
                "Ti apre il campionato «%%championshipName%%»"
            ),
            new("CARDEALER_CHOOSE", "Choose a car", "Choisissez une voiture", "Such dir ein Auto aus", "Elige un coche", "Scegli un'auto"),
            new("CARDEALER_NEW_CAR", "Your new car", "Votre nouvelle voiture", "Dein neues Auto", "Tu nuevo coche", "La tua nuova auto"),
            new(
                "CARDEALER_CONGRATULATIONS",
                "The %%carName%% is yours.",
                "La %%carName%% est à vous.",
                "Der %%carName%% gehört dir.",
                "El %%carName%% es tuyo.",
                "La %%carName%% è tua."
            ),
            new(
                "CARDEALER_GO_ON",
                "Click to continue",
                "Cliquez pour continuer",
                "Klicke, um fortzufahren",
                "Haz clic para continuar",
                "Fai clic per continuare"
            ),
            new(
                "CARDEALER_LEAVE",
                "Leave showroom",
                "Quitter le hall",
                "Ausstellung verlassen",
                "Salir de la exposición",
                "Esci dal salone"
            ),
            new(
                "CARDEALER_SAMEVEHICLE",
                "You already own a %%carName%%. Buy another one?",
                "Vous avez déjà une %%carName%%. En acheter une autre ?",
                "Du hast schon einen %%carName%%. Noch einen kaufen?",
                "Ya tienes un %%carName%%. ¿Comprar otro?",
                "Hai già una %%carName%%. Comprarne un'altra?"
            ),
            new(
                "CARDEALER_ZONELOCKED",
                "Reach this dealer's part of the map before you buy here.",
                "Ce concessionnaire ne vous vendra rien avant que vous ayez atteint sa partie de la carte.",
                "Dieser Händler verkauft dir erst etwas, wenn du seinen Teil der Karte erreicht hast.",
                "Este concesionario no te venderá nada hasta que llegues a su parte del mapa.",
                "Questo concessionario non ti venderà nulla finché non avrai raggiunto la sua parte della mappa."
            ),
        ];

    public static void Add(SceneObject level, VehicleDealer dealer, ContentOutput content)
    {
        Canvas screen = LevelRoot.Screen(level);
        dealer._vehicleStandsMenu = AddStands(screen, dealer._stands.Count);
        dealer._vehiclePurchaseMenu = AddPurchase(screen);
        level.GetComponent<BuildingSelectedVehicleDealerSequence>()!._partPrompt = AddPartPrompt(screen, dealer._cameraCloseUp);
        level.GetComponent<BuyCarCinematicVehicleDealerSequence>()!._congratsMenu = AddCongratulation(screen, content);
        level.GetComponent<BuildingSelectedVehicleDealerSequence>()!._figures = CarFigures.Add<UIStatisticsMenu>(
            UiKit
                .Box(screen, "Figures")
                .At(UiAnchor.TopRight, -UiStyle.Margin, -SceneHeader.Height - UiStyle.Gap, CarFigures.Width, CarFigures.Height)
        );
        dealer._headerMenu = SceneHeader.Add(screen);
        SceneHeader.AddMapButton(dealer._headerMenu, dealer.OnMapButtonClicked);
        var flow = screen.SceneObject.AddComponent<VehicleDealerUIFlowManager>();
        flow._headerHandler = dealer._headerMenu;
        flow._vehiclePurchaseMenu = dealer._vehiclePurchaseMenu;
    }

    /// <summary>Adds the prompt that shows gamepad and keyboard players how to open a part of the car.</summary>
    public static ClosestPartOpenerAR AddPartPrompt(Component screen, CameraCloseUp eye)
    {
        var prompt = screen.SceneObject.AddComponent<ClosestPartOpenerAR>();
        prompt._closeUpCamera = eye;
        prompt._iconText = UiKit
            .Text(screen, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 0f, 120f, 60f);
        // Places the text above the icon that marks the part's handle.
        prompt._iconText.UiRect.Pivot = new Vector2(0.5f, -0.7f);
        prompt._iconText.SceneObject.SetActive(false);
        return prompt;
    }

    /// <param name="content">Contains everything that the menu shows and hides.</param>
    private static T AddMenu<T>(Canvas screen, string name, out UiRect content)
        where T : IMenu, new()
    {
        UiRect box = UiKit.Box(screen, name).Fill();
        content = UiKit.Box(box).Fill();
        box.SceneObject.AddComponent<CanvasGroup>();
        var menu = box.SceneObject.AddComponent<T>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        return menu;
    }

    private static UIVehicleStandsMenu AddStands(Canvas screen, int count)
    {
        var menu = AddMenu<UIVehicleStandsMenu>(screen, "Stands", out UiRect box);
        UiKit
            .Text(box, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, UiStyle.Margin + 96f, 900f, 52f)
            .WithText("CARDEALER_CHOOSE");
        HorizontalLayout row = UiKit
            .Row(box, UiStyle.SmallGap, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, UiStyle.Margin, 1700f, UiStyle.ButtonHeight);
        menu._cars =
        [
            .. Enumerable
                .Range(0, count)
                .Select(i => UiKit.Button(row, " ").Sized(StandWidth, UiStyle.ButtonHeight).OnClick(menu.OnCarPressed, i)),
        ];
        menu._names = [.. menu._cars.Select(static button => UiKit.Fit(button.GetComponentInChildren<Label>(includeInactive: true)!))];
        return menu;
    }

    private static UIVehiclePurchaseMenu AddPurchase(Canvas screen)
    {
        var menu = AddMenu<UIVehiclePurchaseMenu>(screen, "Purchase", out UiRect box);
        DuelPages.ShadeLeft(box);
        UiRect sale = UiKit.Box(box, "Sale").At(UiAnchor.BottomLeft, UiStyle.Margin, UiStyle.Margin, 1100f, 270f + ExtrasHeight);
        menu._imageManufacturer = UiKit.Shape(sale, null, Color.White, "Maker").At(UiAnchor.TopLeft, 22f, 0f, 320f, 55f);
        menu._imageManufacturer.KeepsAspectRatio = true;
        menu._textName = UiKit.Fit(UiKit.Text(sale, UiStyle.Title, "")).At(UiAnchor.TopLeft, 18f, -56f, 1000f, 110f);
        menu._textExtras = UiKit.Paragraph(sale, UiStyle.Plain).At(UiAnchor.TopLeft, 22f, -166f, 1000f, ExtrasHeight);
        HorizontalLayout row = UiKit.Row(sale, UiStyle.SmallGap).At(UiAnchor.BottomLeft, 0f, 0f, 1100f, UiStyle.ButtonHeight);
        Button buy = Offer("CARDEALER_BUY", isMain: true, out menu._textPrice);
        Button locked = Offer("CARDEALER_LOCKED", isMain: false, out menu._textPriceLocked);
        menu._purchaseButtons =
        [
            buy,
            locked,
            UiKit
                .Button(row, "", isMain: true)
                .Sized(BuyWidth, UiStyle.ButtonHeight)
                .OnClick(menu.OnButtonPurchasePressed)
                .WithText("CARDEALER_GIFT"),
        ];
        menu._ownedText = UiKit
            .Fit(UiKit.Text(row, UiStyle.Heading, "", UiStyle.Good))
            .Sized(BuyWidth, UiStyle.ButtonHeight)
            .WithText("OFFER_OWNED")
            .SceneObject;
        Button drive = UiKit.Button(row, "").Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight).WithText("GARAGE_TEST_DRIVE");
        menu._testDriveButtonController = menu.SceneObject.AddComponent<UITestDriveButton>();
        menu._testDriveButtonController._button = drive.OnClick(menu._testDriveButtonController.OnTestDriveClicked);
        menu._leftArrow = Arrow(isForward: false, UiAnchor.MiddleLeft, UiStyle.Margin, menu.OnLeftArrowPressed);
        menu._rightArrow = Arrow(isForward: true, UiAnchor.MiddleRight, -UiStyle.Margin, menu.OnRightArrowPressed);
        return menu;

        Button Arrow(bool isForward, UiAnchor side, float x, Action pressed) =>
            UiKit.Arrow(UiKit.Box(box, isForward ? "Behind" : "Before").At(side, x, 0f, ArrowSize, ArrowSize), isForward, pressed).Fill();

        Button Offer(string text, bool isMain, out Label? price)
        {
            Button button = UiKit
                .Button(row, "", isMain)
                .Sized(BuyWidth + (isMain ? 0f : 160f), UiStyle.ButtonHeight)
                .OnClick(menu.OnButtonPurchasePressed)
                .WithText(text);
            button.GetComponentInChildren<Label>(includeInactive: true)!.Fill(30f, 0f, 190f);
            price = UiKit.Text(button, UiStyle.Action, "", alignment: UiAnchor.MiddleRight).Fill(right: 30f);
            return button;
        }
    }

    private static UICongratsMenu AddCongratulation(Canvas screen, ContentOutput content)
    {
        var menu = AddMenu<UICongratsMenu>(screen, "Congratulation", out UiRect box);
        // Touching anywhere skips the film.
        Button skip = UiKit.Cell<ButtonClassic>(UiKit.Box(box, "Skip").Fill()).OnClick(menu.OnSkipButtonPressed);
        skip.TargetGraphic!.Color = Color.Clear;
        skip.Navigation = new Navigation { Mode = NavigationMode.None };
        Image notice = UiKit
            .Panel(box, UiStyle.Panel, UiStyle.Slant, name: "Notice")
            .At(UiAnchor.BottomCenter, 0f, UiStyle.Margin + 60f, 1200f, 170f);
        menu._notificationPurchase = notice.SceneObject;
        UiKit
            .Text(notice, UiStyle.WindowTitle, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -16f, 1100f, 74f)
            .WithText("CARDEALER_NEW_CAR");
        menu._carDescriptionText = UiKit
            .Fit(UiKit.Text(notice, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 18f, 1080f, 52f)
            .WithText("CARDEALER_CONGRATULATIONS")
            .Localized();
        menu._tapToContinueTextGroup = UiKit
            .Text(box, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, UiStyle.Margin, 900f, 60f)
            .WithText("CARDEALER_GO_ON")
            .SceneObject;
        HorizontalLayout row = UiKit
            .Row(box, UiStyle.Gap, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, UiStyle.Margin, 1100f, UiStyle.ButtonHeight);
        menu._goToMapButtonGroup = UiKit
            .Button(row, "")
            .Sized(BuyWidth, UiStyle.ButtonHeight)
            .OnClick(menu.OnGoToMapButtonPressed)
            .WithText("CARDEALER_LEAVE")
            .SceneObject;
        menu._continueButtonGroup = UiKit
            .Button(row, "", isMain: true)
            .Sized(BuyWidth, UiStyle.ButtonHeight)
            .OnClick(menu.OnContinueButtonPressed)
            .WithText("COMMON_NEXT")
            .SceneObject;
        menu._music = content.From<GameMusic, SoundClip>(GameMusic.Result);
        return menu;
    }
}
