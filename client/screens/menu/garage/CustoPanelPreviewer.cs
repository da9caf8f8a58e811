using System.Collections;
using GameSettings;
using Vehicle;
using Zorvik.Defines;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.UI;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>The garage page, where the player looks at the cars and selects one.</summary>
public sealed partial class CustoPanelPreviewer : MainMenuPanel
{
    private const string YearPlaceholder = "%%year%%";

    // A build switch for games in which all teams drive the same car, and the name of that car.
    private const string RegulationDefine = "REGULATION_CARS";
    private const string RegulationCars = "Kivo-TR20";

    /// <summary>In seconds.</summary>
    private const float CarLoadTimeout = 10f;

    private static Listeners<Action<int>> _selectionChangedEvent;
    private static Listeners<Action<CustomizationChangeType>> _customizationChangedEvent;

    /// <summary>The model of the last test drive, which is shown again afterwards.</summary>
    private static int? _testedModel;

    static CustoPanelPreviewer() =>
        GameLoop.Ended += static () =>
        {
            _testedModel = null;
            _selectionChangedEvent = default;
            _customizationChangedEvent = default;
        };

    /// <summary>
    /// Raised when the player has changed the car's livery or stickers, and again with None if the services fail to store the changes.
    /// </summary>
    public static event Action<CustomizationChangeType> CustomizationChangedEvent
    {
        add => _customizationChangedEvent.Add(value);
        remove => _customizationChangedEvent.Remove(value);
    }

    [Authored]
    internal Button _leftArrowButton = null!;

    [Authored]
    internal Button _rightArrowButton = null!;

    /// <summary>Selects the displayed car for the player.</summary>
    [Authored]
    internal SceneObject _selectButton = null!;

    /// <summary>Replaces the button if the car is already selected. Hidden for the car that can be customized.</summary>
    [Authored]
    internal SceneObject _selectedLabel = null!;

    [Authored]
    internal Image? _selectedCarIcon;

    [Authored]
    internal LocalizedRichText _carCategoryText = null!;

    [Authored]
    internal LocalizedRichText _carNameText = null!;

    [Authored]
    internal Label _carCodeText = null!;

    [Authored]
    internal Label _carNumberText = null!;

    [Authored]
    internal GridLayoutGroupDynamic? _carList;

    [Authored]
    internal GarageStatistics? _figures;

    [Authored]
    internal GarageCloseUpPanel? _closeUpPanel;

    // Ids of texts. The first two are categories of cars, the last two are names of cars.
    [Authored]
    internal string _currentYearCarsCategoryString = "";

    [Authored]
    internal string _customCarsCategoryString = "";

    [Authored]
    internal string _customisableChassisString = "";

    [Authored]
    internal string _specialChassisString = "";

    /// <summary>Seconds for which the loading icon is shown when a car begins to load.</summary>
    [Authored]
    internal float _loadingImageTime = 0.5f;

    private KivoPlayerProfile? _kivoPlayerProfile;
    private List<int> _modelDescriptions = [];
    private int _modelDescriptionIndex;
    private int _genericCarModelDescriptionUID;
    private bool _isStarted;
    private bool _isOpeningCloseUp;

    /// <summary>Raised with the model that is displayed.</summary>
    public static event Action<int> SelectionChangedEvent
    {
        add => _selectionChangedEvent.Add(value);
        remove => _selectionChangedEvent.Remove(value);
    }

    /// <summary>Id of the displayed model, or -1 if there are no cars.</summary>
    public int DisplayedModelDescUID => _modelDescriptionIndex < _modelDescriptions.Count ? _modelDescriptions[_modelDescriptionIndex] : -1;

    public static void RaiseCustomizationChanged(CustomizationChangeType change) => _customizationChangedEvent.Alive?.Invoke(change);

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        parentMenu.SetCameraCustoPosition(false);
        if (_isStarted || KivoPlayerProfile.Current is not { } player)
            return;
        _isStarted = true;
        _kivoPlayerProfile = player;
        InitPaintShop();
        if (VehicleGarage.TryGetInstance is { } garage)
            garage.VehicleLoaded += OnVehicleLoaded;
        ListCars();
        _modelDescriptionIndex = Math.Max(_modelDescriptions.IndexOf(_testedModel ?? player.Car.ModelDescriptionUID), 0);
        _testedModel = null;
        if (_carList != null)
            _carList.CenterToItem(_modelDescriptionIndex);
    }

    /// <summary>Prepares the page for the player's own car. Pictures are loaded when the page is opened.</summary>
    public override IEnumerator Prepare()
    {
        if (_isStarted || KivoPlayerProfile.Current is not { } player)
            yield break;
        _kivoPlayerProfile = player;
        ListCars();
        _modelDescriptionIndex = Math.Max(_modelDescriptions.IndexOf(player.Car.ModelDescriptionUID), 0);
        yield return null;
        ActivateBriefly(SceneObject, () =>
        {
            if (DisplayedModelDescUID < 0)
                return;
            CheckButtons();
            DisplayCurrentCarInfo();
            CompareCars();
        });
        if (_carList != null)
            _carList.Prepare();
    }

    public override void Show()
    {
        base.Show();
        KivoCustomizationHelpers.CleanNotifications();
        DisplayCurrentChassis();
    }

    /// <summary>Displays a car that was selected in the list.</summary>
    public void DisplayCar(int index)
    {
        if (index == _modelDescriptionIndex)
            return;
        _modelDescriptionIndex = index;
        DisplayCurrentChassis();
    }

    /// <summary>Hides the page. The garage then shows the player's own car again, unless the close-up opens.</summary>
    public override void Hide()
    {
        // Another page may open while the paint shop is open.
        bool wasPainting = _displayedSubPanel != CustomizationPanelType.None;
        ClosePaintShop();
        if (wasPainting)
            TrySaveCustomizationProfileOnServer();
        base.Hide();
        SendVisit();
        if (
            _isOpeningCloseUp
            || _kivoPlayerProfile is not { } player
            || _modelDescriptions.IndexOf(player.Car.ModelDescriptionUID) is not (>= 0 and int own)
            || own == _modelDescriptionIndex
        )
            return;
        _modelDescriptionIndex = own;
        DisplayCurrentChassis();
    }

    // Bound to the controls.

    public void OnRightScrollingClick() => Step(1);

    public void OnLeftScrollingClick() => Step(-1);

    /// <summary>Opens the close-up of the displayed car, also if the player doesn't own it.</summary>
    public void OnCloseUpClick()
    {
        _isOpeningCloseUp = true;
        _closeUpPanel!.Open();
        _isOpeningCloseUp = false;
    }

    public void OnSubmit()
    {
        SelectCar();
        _analyticsData = _analyticsData with { HasChangedCar = true };
    }

    /// <summary>Starts a test drive of the displayed car, also if the player doesn't own it.</summary>
    public void OnTestDriveClick()
    {
        DatabaseManager database = DatabaseManager.Instance;
        if (
            database.GetCatalog<GameSettingsCatalog>()?.Description?.DefaultTestDriveRaceUID is not { } uid
            || database.GetCatalog<KivoRacesCatalog>()?.FindRace(uid) is not { } race
            || GameManager.Instance.CurrentGameMode is null
            || database.GetCatalog<Catalog>()?.FindModelDescription(DisplayedModelDescUID)?.CreateDefaultProfile(randomPaint: false)
                is not { } car
        )
            return;
        _testedModel = DisplayedModelDescUID;
        UIMainMenu.ReturnTo(MainMenuPage.Custo);
        TestDriveHelper.LaunchTestDrive(car, race);
    }

    /// <summary>Fills the list once, because the cars are the same for the whole season.</summary>
    private void ListCars()
    {
        if (_modelDescriptions.Count > 0)
            return;
        _modelDescriptions = FindCars();
        bool hasChoice = _modelDescriptions.Count > 1;
        _leftArrowButton.SceneObject.SetActive(hasChoice);
        _rightArrowButton.SceneObject.SetActive(hasChoice);
        if (_figures != null)
            _figures.Initialize(_modelDescriptions);
        if (_carList == null)
            return;
        _carList.InitCell += FillCell;
        _carList.NbVirtualChildren = _modelDescriptions.Count;
    }

    /// <summary>Returns all cars of the generic team, followed by one car for each of the other teams in the season's order.</summary>
    private List<int> FindCars()
    {
        var cars = new List<int>();
        if (
            DatabaseManager.TryGetInstance is not { } database
            || database.GetCatalog<Catalog>() is not { } catalog
            || database.GetCatalog<KivoDataCatalog>() is not { } series
            || series.GetCurrentSeasonData() is not { } season
        )
            return cars;
        _genericCarModelDescriptionUID = series.GetGenericCarModelDescriptionUID(KivoPlayerInfoManager.GetSeasonYear());
        foreach (KivoTeam team in season.Teams.Values)
            if (team.IsGenericTeam)
                Add(team.FirstCarModelDescriptionUID, team.SecondCarModelDescriptionUID, team.PurchasableCarModelDescriptionUID);
        foreach (int id in season.TeamsOrder)
            if (season.Teams.TryGetValue(id, out KivoTeam? team) && !team.IsGenericTeam)
                Add(team.PurchasableCarModelDescriptionUID);
        return cars;

        void Add(params ReadOnlySpan<int> models)
        {
            foreach (int model in models)
                if (catalog.ContainsModelDescriptionId(model) && !cars.Contains(model))
                    cars.Add(model);
        }
    }

    private void SelectCar()
    {
        if (_kivoPlayerProfile is not { } player)
            return;
        GSManager.TryGetInstance?.AddRequest(new GSUpdateVehicleRequest(player, DisplayedModelDescUID, OnChooseCallback));
        if (
            DisplayedModelDescUID != player.Car.ModelDescriptionUID
            && KivoCustoService.Get() is { } service
            && DatabaseManager
                .TryGetInstance?.GetCatalog<KivoDataCatalog>()
                ?.GetTeamByModelDescUID(DisplayedModelDescUID, KivoPlayerInfoManager.GetSeasonYear())
                is { } team
        )
            service.CarTeamChanged(IPlayerProfileGameContext.GetAnalyticsPlayerData(), team.Name);
    }

    private void Step(int step)
    {
        if (_modelDescriptions.Count == 0)
            return;
        _modelDescriptionIndex = (_modelDescriptionIndex + step + _modelDescriptions.Count) % _modelDescriptions.Count;
        DisplayCurrentChassis();
    }

    private void DisplayCurrentChassis()
    {
        if (DisplayedModelDescUID < 0)
            return;
        CheckButtons();
        _selectionChangedEvent.Alive?.Invoke(DisplayedModelDescUID);
        DisplayCurrentCarInfo();
        CompareCars();
        if (_carList == null)
            return;
        _carList.RefreshItems();
        _carList.CenterToItemAnimated(_modelDescriptionIndex);
    }

    private void CompareCars()
    {
        if (_figures != null && _kivoPlayerProfile is { } player)
            _figures.Show(player.Car.ModelDescriptionUID, DisplayedModelDescUID);
    }

    private void FillCell(UiRect cell, int item)
    {
        int model = _modelDescriptions[item];
        cell.GetComponent<GarageCarItem>()!
            .Init(item, model, item == _modelDescriptionIndex, model == _kivoPlayerProfile?.Car.ModelDescriptionUID);
    }

    private void CheckButtons()
    {
        bool isOwn = DisplayedModelDescUID == _kivoPlayerProfile?.Car.ModelDescriptionUID;
        bool wasSelected = EventSystem.Current?.Selected == _selectButton;
        bool isSold = ShowPrice();
        _selectButton.SetActive(!isOwn && !isSold);
        bool isPainted = DisplayedModelDescUID == _genericCarModelDescriptionUID;
        _selectedLabel.SetActive(isOwn && !isSold && !isPainted);
        if (_selectedCarIcon != null)
            _selectedCarIcon.Enabled = isOwn && !isSold;
        if (_customizeButton != null)
            _customizeButton.SetActive(isPainted);
        // The selected button is now hidden. Select the arrow for the next car instead.
        if (isOwn && wasSelected)
            EventSystem.Current!.Select(_rightArrowButton.SceneObject);
    }

    private void DisplayCurrentCarInfo()
    {
        int model = DisplayedModelDescUID;
        int year = KivoPlayerInfoManager.GetSeasonYear();
        _carNumberText.Text = $"{_modelDescriptionIndex + 1}/{_modelDescriptions.Count}";
        if (DatabaseManager.TryGetInstance is not { } database || database.GetCatalog<KivoDataCatalog>() is not { } series)
            return;
        KivoTeam? team = series.GetTeamByModelDescUID(model, year);
        // Cars of the previous season are still in use.
        if (team is null)
            team = series.GetTeamByModelDescUID(model, --year);
        _carCodeText.Text = team?.CarModel ?? "";
        if (team is null)
        {
            Write(_carCategoryText, "");
            Write(_carNameText, "");
        }
        else if (!team.IsGenericTeam)
        {
            if (DefineProfilesDatabase.GetPlatformProfile(Platform.Unknown).Contains(RegulationDefine))
                Write(_carCategoryText, RegulationCars);
            else
            {
                SetText(_carCategoryText, _currentYearCarsCategoryString);
                _carCategoryText.AddReplacementString(YearPlaceholder, $"{year}");
            }
            Write(_carNameText, team.NameUpper);
        }
        else if (model == _genericCarModelDescriptionUID)
        {
            SetText(_carCategoryText, _customCarsCategoryString);
            SetText(_carNameText, _customisableChassisString);
        }
        else
        {
            Write(_carCategoryText, database.GetCatalog<Catalog>()?.FindModelDescription(model)?.GetLocalizedName() ?? "");
            SetText(_carNameText, _specialChassisString);
            _carCodeText.Text = "";
        }
    }

    private static void SetText(LocalizedRichText text, string id)
    {
        text.SetUniqueId(id);
        text.Enabled = true;
    }

    /// <summary>Sets a text that needs no translation.</summary>
    private static void Write(LocalizedRichText text, string name)
    {
        text.Enabled = false;
        text.Label!.Text = name;
    }

    private void OnVehicleLoaded(Actor actor)
    {
        if (SceneObject.ActiveSelf)
            WaitingIndicator.TryGetInstance?.DisplayWaiting(ShowLoading(), CarLoadTimeout, blockRaycasts: false);
    }

    private IEnumerator ShowLoading()
    {
        yield return new WaitSeconds(_loadingImageTime);
    }

    private void OnChooseCallback(bool success)
    {
        if (!success)
            return;
        CheckButtons();
        CompareCars();
        if (_carList != null)
            _carList.RefreshItems();
    }
}
