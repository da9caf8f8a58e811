using Database;
using MessageBoard;
using SDL;
using Zorvik.Common.Camera;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.UI;
using static GameManager;
using static SDL.SDL_GamepadButton;

namespace Zorvik.Tests.Game;

/// <summary>In the garage, players paint their cars and buy new ones.</summary>
public sealed class PaintShopTests : ShippedGameTest
{
    private static CustoPanelPreviewer Garage => Scenes.FindComponent<CustoPanelPreviewer>()!;
    private static MainLiveryCustoPanel Livery => (MainLiveryCustoPanel)Garage._subPanels[0];
    private static StickerCustoPanel Stickers => (StickerCustoPanel)Garage._subPanels[1];
    private static KivoPlayerVehicleCustomization Look => CustoPanelPreviewer.GetSelectedVehicleCustomization()!;

    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    [InlineData("mouse")]
    public void CustomizationMadeWithKeysGamepadOrMouseIsStored(string device)
    {
        OpenGarage();
        if (device == "pad")
            InputDriver.PlugIn(1);
        // With keys or a gamepad, selecting a card shows its car.
        Reach(device, static () => Garage._carList!.GetActiveChildById(0)?.SceneObject);
        Choose(device, Garage._customizeButton!);
        StepFrames(90);
        CustoTextureScrollListItem plain = Livery.TextureList.DisplayedItems.First(static item =>
            item.IsSelectable && item.ItemId != DefaultCustomization.Livery
        );
        Choose(device, plain.SceneObject);
        Assert.Equal((plain.ItemId, 0), (Look.MasterLiveryId, Look.StickerCustomizations.Count));
        Choose(device, Livery.TabsController.ButtonList[1].SceneObject);
        CustoColorScrollListItem paint = Livery
            .ColorLists[0]
            .DisplayedItems.First(item => item.SceneObject.ActiveInHierarchy && item != Livery.ColorLists[0].SelectedItem);
        Choose(device, paint.SceneObject);
        Assert.Equal(paint.ItemId, Look.MasterLiveryColorsIds[0]);

        Choose(device, Livery._custoLocationsManager._stickerLocationsButtons[0].SceneObject);
        Assert.Equal(CustomizationPanelType.Stickers, Garage.DisplayedSubPanel);
        CustoTextureScrollListItem none = Stickers.TextureList.GetDisplayedItem(0);
        CustoTextureScrollListItem sticker = Stickers.TextureList.GetDisplayedItem(2);
        Assert.Equal(-1, none.ItemId);
        Assert.True(none._plainImage!.Enabled);
        Assert.Equal(Color.Black, none._plainImage.Color);
        Assert.Equal(Color.White, sticker._textureImage.Color);
        Choose(device, sticker.SceneObject);
        Assert.True(Look.IsStickerPlaced(sticker.ItemId));
        for (int i = 0; i < 2; i++)
            Leave(device);
        Assert.Equal(CustomizationPanelType.None, Garage.DisplayedSubPanel);
        Assert.True(Garage._previewPart!.ActiveInHierarchy);

        string painted = Look.ToJSONString(ignoreDirty: true).ToString();
        Await(static () => !CustoPanelPreviewer.GetCustomizationProfile()!.IsDirty(), "the services' answer");
        StepFrames(60);
        OpenGarage();
        Assert.Equal(painted, Look.ToJSONString(ignoreDirty: true).ToString());
    }

    [Fact]
    public void LiveriesKeepTheirColoursAndThePlayerCanBuyNewOnes()
    {
        OpenGarage();
        GSManager.Instance.AddRequest(new GSRewardNewsletterSubscriptionRequest(null));
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current!, null));
        Await(static () => KivoPlayerProfile.Current!.WalletProfile.KivoTickets > 0, "tickets");
        float tickets = KivoPlayerProfile.Current!.WalletProfile.KivoTickets;
        List<CustomizationChangeType> changes = [];
        CustoPanelPreviewer.CustomizationChangedEvent += changes.Add;
        Garage.OnCustomizationLocationsClicked();
        Await(static () => Livery.TextureList.DisplayedItems.All(static item => !item._loaderImage.ActiveSelf), "all pictures");
        string first = Look.ToJSONString(ignoreDirty: true).ToString();
        Press(static item => item.IsSelectable && item.ItemId != DefaultCustomization.Livery);
        Livery.ColorLists[0].SelectItem(Livery.ColorLists[0].DisplayedItemsCount - 1, focus: false);
        Assert.Equal([CustomizationChangeType.Livery, CustomizationChangeType.LiveryColor], changes);
        Assert.Empty(Look.StickerCustomizations);
        Press(static item => item.ItemId == DefaultCustomization.Livery);
        Assert.Equal(first, Look.ToJSONString(ignoreDirty: true).ToString());

        // A livery of a higher league can't be bought.
        Press(static item => item._leagueUnlockPart.ActiveSelf);
        Assert.False(ShopPopup.Instance._window.IsOpen);
        CustoTextureScrollListItem sold = Press(static item => item._purchasePart.ActiveSelf);
        // Going back only closes the offer, not the page behind it.
        foreach (string device in new[] { "keys", "mouse" })
        {
            Assert.True(ShopPopup.Instance._window.IsOpen);
            Leave(device);
            Assert.Equal(
                (device, false, CustomizationPanelType.MainLivery),
                (device, ShopPopup.Instance._window.IsOpen, Garage.DisplayedSubPanel)
            );
            sold.OnItemClicked();
            StepFrames(10);
        }
        ShopPopup.Instance.OnButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(() => sold.IsSelectable, "the livery");
        Assert.Equal(DefaultCustomization.Livery, Look.MasterLiveryId);
        Assert.True(KivoPlayerProfile.Current.WalletProfile.KivoTickets < tickets);
        sold.OnItemClicked();
        Assert.Equal(sold.ItemId, Look.MasterLiveryId);
        Garage.OnBackButtonClicked();
        Await(static () => !CustoPanelPreviewer.GetCustomizationProfile()!.IsDirty(), "the services' answer");
        StepFrames(60);
        Assert.Equal(sold.ItemId, Look.MasterLiveryId);

        static CustoTextureScrollListItem Press(Func<CustoTextureScrollListItem, bool> isWanted)
        {
            CustoTextureScrollListItem item = Livery.TextureList.DisplayedItems.First(isWanted);
            item.OnItemClicked();
            StepFrames(10);
            return item;
        }
    }

    /// <summary>The services have taken the player's tickets, but the response is lost and the game is killed.</summary>
    [Fact]
    public void LiveryIsPaidOnceIfTheResponseIsLost()
    {
        OpenGarage();
        Change("UPDATE players SET data = json_set(data, '$.wallet.kivoTickets', 50)");
        Garage.OnCustomizationLocationsClicked();
        StepFrames(30);
        CustoTextureScrollListItem sold = Livery.TextureList.DisplayedItems.First(static item => item._purchasePart.ActiveSelf);
        int livery = sold.ItemId;
        sold.OnItemClicked();
        StepFrames(10);
        AreResponsesLost = true;
        ShopPopup.Instance.OnButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        StepFrames(30);
        Thread.Sleep(100);
        StepFrames(30);
        Kill();
        AreResponsesLost = false;
        ClearErrors();
        OpenGarage();
        float left = KivoPlayerProfile.Current!.WalletProfile.KivoTickets;
        Garage.OnCustomizationLocationsClicked();
        StepFrames(30);
        Assert.True(Livery.TextureList.DisplayedItems.First(item => item.ItemId == livery).IsSelectable);
        Assert.Equal(50f - PriceOf(livery), left);

        static float PriceOf(int livery)
        {
            KivoCustomizationDescription records = DatabaseManager.Instance.GetCatalog<KivoCustomizationCatalog>()!.Description!;
            var purchase = new Purchase.QuorPurchaseContext(records.MasterLiveriesDescs[livery]);
            return purchase.GetPrices(disregardPurchaseHistory: true).Values.Sum();
        }
    }

    /// <summary>
    /// The game is killed before it sends the car's new look. The next launch restores the look and sends it. Unavailable colours and stickers aren't
    /// applied.
    /// </summary>
    [Fact]
    public void CustomizationIsRestoredIfTheGameIsKilled()
    {
        OpenGarage();
        KivoCustomizationDescription records = DatabaseManager.Instance.GetCatalog<KivoCustomizationCatalog>()!.Description!;
        MasterLiveryDescription other = records.MasterLiveriesDescs.Values.First(static livery =>
            livery.UniqueID != DefaultCustomization.Livery && MainLiveryCustoPanel.IsLiveryAvailable(livery.UniqueID, out _)
        );
        int sold = records
            .StickersDescs.Values.First(static sticker => !StickerCustoPanel.IsStickerAvailable(sticker.UniqueID, out _))
            .UniqueID;
        var preset = new KivoPlayerVehicleCustomization(other.UniqueID, [999, 999, 999]);
        preset.UpdateStickerId(sold, 1);
        preset.UpdateStickerId(-1, 2);
        Preferences.SetText(
            KivoPlayerCustomizationProfile.LIVERY_PRESETS_KEY,
            new JSONArray([preset.ToJSONString(ignoreDirty: true)]).ToString()
        );
        KivoPlayerProfile.Current!.CustomizationProfile.LoadLiveryPresets();
        Garage.OnCustomizationLocationsClicked();
        StepFrames(30);
        Livery.TextureList.DisplayedItems.First(item => item.ItemId == other.UniqueID).OnItemClicked();
        StepFrames(10);
        string painted = Look.ToJSONString(ignoreDirty: true).ToString();
        Assert.Contains(Look.MasterLiveryColorsIds[0], other.ColorsIds[0]);
        Assert.False(Look.IsStickerPlaced(sold));
        Kill();
        OpenGarage();
        Assert.Equal(painted, Look.ToJSONString(ignoreDirty: true).ToString());
        Await(static () => !StoredPrefsHelper.TryGetString("UnsentLook", out _), "the services' answer");
        OpenGarage();
        Assert.Equal(painted, Look.ToJSONString(ignoreDirty: true).ToString());
    }

    [Fact]
    public void DraggedCameraStaysOnTheOtherSideOfTheCar()
    {
        OpenGarage();
        Garage.OnCustomizationLocationsClicked();
        StepFrames(150);
        OrbitCamera camera = Garage.ParentMenu!.CarCamera!;
        float before = camera.Angle;
        Button[] places = Livery._custoLocationsManager._stickerLocationsButtons;
        bool[] seen = [.. places.Select(static place => place.SceneObject.ActiveInHierarchy)];
        Assert.Equal((5, true), (seen.Count(static isSeen => isSeen), seen[0]));
        var at = new Vector2(Screen.Width * 0.2f, Screen.Height * 0.5f);
        InputDriver.MoveMouse(at);
        StepFrames(2);
        InputDriver.PressMouse(at);
        for (int i = 0; i < 60 && MathF.Sign(camera.Angle) == MathF.Sign(before); i++)
        {
            InputDriver.MoveMouse(at += new Vector2(12f, 0f));
            StepFrames(1);
        }
        Assert.False(Livery.ListPartParent.ActiveInHierarchy);
        Assert.False(places[0].SceneObject.ActiveInHierarchy);
        InputDriver.ReleaseMouse(at);
        Await(static () => Livery.ListPartParent.ActiveInHierarchy, "the rows");
        StepFrames(150);
        Assert.Equal(-before, camera.Angle, 1f);
        // The nose is visible from both sides, all other places from one.
        Assert.Equal(
            [true, .. seen.Skip(1).Select(static wasSeen => !wasSeen)],
            places.Select(static place => place.SceneObject.ActiveInHierarchy)
        );
    }

    /// <summary>The sticker locations can be shown without the rest of the paint shop.</summary>
    [Fact]
    public void StickerLocationsCanBeShownWithoutTheRestOfThePaintShop()
    {
        OpenGarage();
        OrbitCamera camera = Garage.ParentMenu!.CarCamera!;
        var box = new SceneObject("Places", typeof(UiRect));
        box.Transform.SetParent(Garage.Transform, keepWorldPlace: false);
        var panel = box.AddComponent<CustoLocationsPanel>();
        Button place = EngineObject
            .Clone(Livery._custoLocationsManager._stickerLocationsButtons[0].SceneObject, box.Transform)
            .GetComponent<Button>()!;
        panel._stickerLocationsButtons = [place];
        panel._cameraConfig = Livery._cameraConfig;
        panel._longPressCameraConfig = Livery._otherSideCameraConfig;
        panel.Init(Garage);
        Assert.False(box.ActiveSelf);
        panel.Display();
        StepFrames(30);
        Assert.Equal((false, Livery._cameraConfig), (place.SceneObject.ActiveSelf, camera.CameraConfig));
        Await(() => place.SceneObject.ActiveSelf, "the places");
        // After a long press, the camera returns by itself, but not while the player holds the mouse button.
        var at = new Vector2(Screen.Width * 0.2f, Screen.Height * 0.5f);
        InputDriver.MoveMouse(at);
        StepFrames(2);
        InputDriver.PressMouse(at);
        StepFrames(3);
        panel.OnLongPress();
        StepFrames(200);
        Assert.False(place.SceneObject.ActiveSelf);
        Assert.Equal(Livery._otherSideCameraConfig, camera.CameraConfig);
        InputDriver.ReleaseMouse(at);
        Await(() => camera.CameraConfig == Livery._cameraConfig, "the camera's return");
        Await(() => place.SceneObject.ActiveSelf, "the places after the turn");
        int pressed = 0;
        CustoLocationsPanel.CustoLocationClickedEvent += id => pressed = id;
        panel.OnCustoLocationClicked(4);
        panel.Hide();
        Assert.Equal((4, false), (pressed, box.ActiveSelf));
        Assert.Throws<NotSupportedException>(() => panel.GetPanelType());
    }

    [Fact]
    public void PlayerCanBuyCarsInTheGarage()
    {
        OpenGarage();
        Change("UPDATE players SET data = json_set(data, '$.wallet.resourcePoints', 5000)");
        CustoPanelPreviewer page = Garage;
        page.OnLeftScrollingClick();
        int sold = page.DisplayedModelDescUID;
        Assert.True(page._buyButton!.ActiveSelf);
        Assert.False(page._selectButton.ActiveSelf);
        Assert.True(page._lockedCar!.Enabled);
        // The player can also buy the car in the window that the info button opens.
        Assert.True(page._infoButton!.ActiveInHierarchy);
        page.OnInfoButtonClicked();
        StepFrames(10);
        ShopPopup popup = ShopPopup.Instance;
        Assert.True(popup._window.IsOpen);
        Assert.Equal(page._carNameText.Label!.Text, popup.Title.Text.ToUpperInvariant());
        popup.OnButtonClicked();
        Await(() => !page._buyButton.ActiveSelf, "the car");
        Assert.Equal((true, false), (page._selectButton.ActiveSelf, page._infoButton.ActiveSelf));
        Assert.InRange(KivoPlayerProfile.Current!.WalletProfile.ResourcePoints, 1f, 4999f);
        page.OnSubmit();
        Await(() => KivoPlayerProfile.Current.Car.ModelDescriptionUID == sold, "the services' answer");
    }

    /// <summary>Changes the player's data in the services' database.</summary>
    private void Change(string command)
    {
        StopServices();
        using (var database = new BackendDatabase(Path.Combine(DataFolder, "servers", "backend.db")))
            database.Transact(opened => opened.Run(command));
        IsNetworkCut = false;
        OpenGarage();
    }

    private void OpenGarage()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Custo);
        Await(static () => CustoPanelPreviewer.GetDisplayedVehicleActor() is { IsCreationComplete: true }, "the car");
        StepFrames(60);
    }

    private static void Leave(string device)
    {
        if (device == "mouse")
            Click(Middle(BackButton.Instance._buttonUI));
        else if (device == "pad")
            Tap(SDL_GAMEPAD_BUTTON_EAST);
        else
            Tap(Key.Escape);
    }

    private static void Choose(string device, SceneObject target)
    {
        Reach(device, () => target);
        if (device == "mouse")
            Click(Middle(target));
        else if (device == "pad")
            Tap(SDL_GAMEPAD_BUTTON_SOUTH);
        else
            Tap(Key.Return);
    }

    /// <summary>Moves the selection to the target with keys or a gamepad.</summary>
    /// <param name="find">Returns null while the target has no cell in its list, which is then on the left.</param>
    private static void Reach(string device, Func<SceneObject?> find)
    {
        if (device == "mouse")
            return;
        for (int i = 0; i < 20 && EventSystem.Current!.Selected != find(); i++)
        {
            Vector2 way =
                EventSystem.Current.Selected is not { } at ? Vector2.Down
                : find() is { } target ? Middle(target) - Middle(at)
                : Vector2.Left;
            (Key key, SDL_GamepadButton button) = FindArrow(way);
            if (device == "pad")
                Tap(button);
            else
                Tap(key);
        }
        Assert.True(find() == EventSystem.Current!.Selected, $"{device} can't reach {find()?.Name}");

        static (Key, SDL_GamepadButton) FindArrow(Vector2 way)
        {
            if (MathF.Abs(way.Y) < 30f)
                return way.X > 0f ? (Key.RightArrow, SDL_GAMEPAD_BUTTON_DPAD_RIGHT) : (Key.LeftArrow, SDL_GAMEPAD_BUTTON_DPAD_LEFT);
            return way.Y > 0f ? (Key.UpArrow, SDL_GAMEPAD_BUTTON_DPAD_UP) : (Key.DownArrow, SDL_GAMEPAD_BUTTON_DPAD_DOWN);
        }
    }

    private static Vector2 Middle(SceneObject target)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        ((UiRect)target.Transform).GetWorldCorners(corners);
        return (corners[0] + corners[2]) * 0.5f;
    }

    private static void Click(Vector2 place)
    {
        InputDriver.MoveMouse(place);
        StepFrames(2);
        InputDriver.PressMouse(place);
        StepFrames(3);
        InputDriver.ReleaseMouse(place);
        StepFrames(20);
    }

    private static void Tap(Key key)
    {
        InputDriver.Press(key);
        StepFrames(4);
        InputDriver.Release(key);
        StepFrames(20);
    }

    private static void Tap(SDL_GamepadButton button)
    {
        InputDriver.Press(1, button);
        StepFrames(4);
        InputDriver.Release(1, button);
        StepFrames(20);
    }
}
