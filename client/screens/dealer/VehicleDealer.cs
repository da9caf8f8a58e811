/*
 * Runs the showroom as a game mode: OnGameModePreStart reads the dealer's car list and prepares
 * the intro, OnGameModeStart places the cars and pushes the free-roam sequence, and the two stop
 * methods undo this. Three sequences, initialised with this object, take turns on the Sequencer.
 * The map button and a pinch, which OnPinch tracks and OnFrame checks, both leave through
 * ExitMode. While an intro runs, the header is hidden and TrySelect refuses cars.
 */
using Analytics;
using DeduzazovudIrad;
using NewContent;
using Purchase;
using QuorProfile;
using Vehicle;
using VehicleDealerInternal;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.Inputs;
using Zorvik.UI;

/// <summary>The showroom of a car dealer, opened from the world map. The player looks around, moves close to a car and can buy it.</summary>
public sealed partial class VehicleDealer : IGameMode
{
    public enum VehicleDealerSequences
    {
        FreeRoam = 0,
        BuildingSelected = 1,
        BuyCarCinematic = 2,
    }

    private const string IntroFolder = "VehicleDealer";

    [Authored]
    internal CameraFreeRoam _cameraFreeRoam = null!;

    [Authored]
    internal CameraCloseUp _cameraCloseUp = null!;

    [Authored]
    internal Actor _vehicleTemplate = null!;

    [Authored]
    internal UIHeaderMenu _headerMenu = null!;

    [Authored]
    internal UIVehiclePurchaseMenu _vehiclePurchaseMenu = null!;

    [Authored]
    internal UIVehicleStandsMenu? _vehicleStandsMenu;

    [Authored]
    internal List<SceneObject> _introCameras = [];

    [Authored]
    internal CursorNavigator? _cursorNavigator;

    private FreeRoamVehicleDealerSequence? _freeRoamSequence;
    private BuildingSelectedVehicleDealerSequence? _buildingSelectedSequence;
    private BuyCarCinematicVehicleDealerSequence? _buyCarCinematicSequence;
    /// <summary>
    /// The flow whose OnInit will call StartIntro, or null if nothing is awaited. It's kept so that
    /// the handler can be removed if the showroom closes first.
    /// </summary>
    private BaseUIFlowManager? _pendingFlow;
    /// <summary>
    /// Must not become readonly: Follow changes the struct in place and would then only change a
    /// copy.
    /// </summary>
    private ExitPinch _pinch;
    /// <summary>
    /// Whether a pause has removed the pinch handler. Without it, a second resume would add the
    /// handler twice, and each movement of the fingers would count double.
    /// </summary>
    private bool _tmpPaused;
    private bool _allowReturnToMap = true;
    private Listeners<Action<QuorVehicleProfile>> _vehiclePurchased;
    private Listeners<Sequencer.SequenceChangedEvent> _sequenceChanged;

    /// <summary>
    /// Clears the static reference when the game loop ends, even if OnGameModePostStop didn't run.
    /// </summary>
    static VehicleDealer() => GameLoop.Ended += static () => Current = null;

    public event Action<QuorVehicleProfile> VehiclePurchased
    {
        add => _vehiclePurchased.Add(value);
        remove => _vehiclePurchased.Remove(value);
    }

    public event Sequencer.SequenceChangedEvent SequenceChanged
    {
        add => _sequenceChanged.Add(value);
        remove => _sequenceChanged.Remove(value);
    }

    /// <summary>The open showroom, otherwise null.</summary>
    public static VehicleDealer? Current { get; private set; }

    /// <summary>
    /// Null if the mode was started with data of another type.
    /// </summary>
    public VehicleDealerData? VehicleDealerData => Data as VehicleDealerData;
    public Sequencer? Sequencer { get; private set; }
    public CameraFreeRoam CameraFreeRoam => _cameraFreeRoam;
    public CameraCloseUp CameraCloseUp => _cameraCloseUp;
    public Actor VehicleTemplate => _vehicleTemplate;
    public UIHeaderMenu? HeaderMenu { get; private set; }
    public UIVehiclePurchaseMenu VehiclePurchaseMenu => _vehiclePurchaseMenu;
    public UIVehicleStandsMenu? VehicleStandsMenu => _vehicleStandsMenu.Alive;
    public List<SceneObject> IntroCameras => _introCameras;
    public CameraIntroManager? CameraIntroManager { get; private set; }
    public CursorNavigator? CursorNavigator => _cursorNavigator.Alive;
    /// <summary>
    /// Reset only at the next start, so it can still be read after the showroom has closed.
    /// </summary>
    public bool HasVehicleBeenPurchased { get; private set; }

    public bool AllowReturnToMap
    {
        get => _allowReturnToMap;
        set
        {
            _allowReturnToMap = value;
            // Redraws the header, because its way back to the map depends on this value. Before
            // the header is set this does nothing, and OnGameModeStart draws it with the stored
            // value.
            ShowHeader();
        }
    }

    public override SoundGroup? GetMusicAudioMixerGroup() => GameManager.TryGetInstance?.CarDealerMixer;

    public void ExitMode()
    {
        // Without this test, a second call could pop the mode below this one.
        if (GameManager.TryGetInstance is not { } game || game.CurrentGameMode != this)
            return;
        // Must come before the pop, because it applies to the next fade.
        Transitions.TransitionManager.TryGetInstance?.SkipNextFadeToBlack();
        game.PopCurrentGameMode();
    }

    // Bound to the button.
    public void OnMapButtonClicked() => ExitMode();

    /// <summary>
    /// Also returns null for a known type before OnGameModeStart has filled the fields and after
    /// OnGameModeStop has cleared them.
    /// </summary>
    public IVehicleDealerSequence? GetSequence(VehicleDealerSequences type)
    {
        switch (type)
        {
            case VehicleDealerSequences.FreeRoam:
                return _freeRoamSequence;
            case VehicleDealerSequences.BuildingSelected:
                return _buildingSelectedSequence;
            case VehicleDealerSequences.BuyCarCinematic:
                return _buyCarCinematicSequence;
            default:
                Log.Error($"Trying to access sequence of type {type} but this type has no linked sequence ! Refer to the programmerde !");
                return null;
        }
    }

    public void CallVehiclePurchase(QuorVehicleProfile vehicle)
    {
        // Set before the event, so that its handlers already read true.
        HasVehicleBeenPurchased = true;
        _vehiclePurchased.Alive?.Invoke(vehicle);
    }

    /// <summary>Ends the close-up of the camera. The car stays selected.</summary>
    public void ForcePinchOut()
    {
        if (Sequencer?.PeekSequence is BuildingSelectedVehicleDealerSequence closeUp)
            closeUp.EndCameraCloseUp();
    }

    public override void OnGamePaused()
    {
        if (_tmpPaused)
            return;
        _tmpPaused = true;
        TouchDeviceInputManager.Pinched -= OnPinch;
        // Drops a half-finished pinch. Its remaining movement is ignored after the resume, until a
        // new pinch begins.
        _pinch = default;
    }

    public override void OnGameResumed()
    {
        if (!_tmpPaused)
            return;
        _tmpPaused = false;
        TouchDeviceInputManager.Pinched += OnPinch;
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        base.OnGameModePreStart(gameModeRequiredOperations);
        Current = this;
        HeaderMenu = _headerMenu;
        CarDealer? dealer = VehicleDealerData?.Cardealer;
        if (dealer is null)
            Log.Warning("cardealer null");
        CurrentVehicleIds = dealer?.BaseVehicleList ?? [];
        // A missing dealer also gives an empty list, so the dealer can't be null below this block.
        // The mode still starts, but without an intro.
        if (CurrentVehicleIds.Count == 0)
        {
            Log.Warning("no car in catalog");
            return;
        }
        if (!CameraIntroManager.NeedIntroCamera(dealer!.LevelName, dealer.UniqueID))
            return;
        var films = new ParallelAsyncOperations();
        CameraIntroManager = new CameraIntroManager(
            IntroFolder,
            dealer.LevelName,
            dealer.UniqueID,
            films,
            _introCameras,
            tryDefaultId: false
        );
        // Tested after the constructor has received the group, since it may have added operations.
        // An empty group isn't queued.
        if (films.OperationCount > 0)
            gameModeRequiredOperations.AddOperation(films);
    }

    protected override void OnGameModeStart()
    {
        base.OnGameModeStart();
        ShowHeader();
        // Paired with the PopCamera in OnGameModePostStop.
        CameraManager.Instance.PushCamera(_cameraFreeRoam.Camera, CameraTransition.Cut);
        StartIntroWhenReady();
        Sequencer = GetComponent<Sequencer>()!;
        // Subscribed before the first push, so that a change raised by that push is passed on too.
        Sequencer.SequenceChanged += OnSequenceChanged;
        // All three fields are filled before the first push, because GetSequence and the selection
        // of cars read them.
        _freeRoamSequence = InitSequence<FreeRoamVehicleDealerSequence>();
        _buildingSelectedSequence = InitSequence<BuildingSelectedVehicleDealerSequence>();
        _buyCarCinematicSequence = InitSequence<BuyCarCinematicVehicleDealerSequence>();
        Sequencer.PushSequence(_freeRoamSequence);
        TouchDeviceInputManager.Pinched += OnPinch;
        _tmpPaused = false;
        HasVehicleBeenPurchased = false;
        VehicleDealerAnalyticsHelper.SendVehicleDealerEnteredAnalytics(this);
        // Needs the ids from OnGameModePreStart. It adds one entry for each id, null for an empty
        // stand, so that an index means the same car in both lists.
        PlaceCars();
        SetCameraBounds();
        if (VehicleDealerData?.Cardealer is { } dealer && NewContentManager.TryGetInstance is { } news)
        {
            news.MarkContentAsSeen(
                news.FindRightData(NewContentHashFactory.GenerateCarDealerHash(dealer.UniqueID), NodeSpecificType.CarDealerIcon)
            );
        }
        // Runs after PlaceCars, so that the data can refer to cars that are already listed. Each
        // entry is removed and deleted after use and isn't applied again on a later start with the
        // same data.
        foreach (IDealerStartData start in VehicleDealerData?.RetrieveCustomData<IDealerStartData>() ?? [])
        {
            start.Apply();
            VehicleDealerData!.RemoveCustomData(start);
            start.Delete();
        }
        CursorNavigator?.InitAtGameModeStart();
    }

    protected override void OnFrame()
    {
        if (CurrentState != State.Active)
            return;
        MenuContext.MenuContextManager.Update();
        // On a screen 1920 pixels wide, the summed movement must fall below -192 pixels. The flag
        // is tested again because it may have changed since the last pinch event.
        if (_allowReturnToMap && _pinch.IsComplete)
            ExitMode();
    }

    protected override void OnGameModeStop()
    {
        base.OnGameModeStop();
        // The intro may still be waiting for the menus. Its handler would otherwise start it in a
        // closed showroom.
        if (_pendingFlow != null)
            _pendingFlow!.OnInit -= StartIntro;
        _pendingFlow = null;
        TouchDeviceInputManager.Pinched -= OnPinch;
        // The pattern rules out only a null reference, while the second test also honours an
        // overloaded operator, by which a destroyed object can equal null.
        if (Sequencer is { } sequencer && sequencer != null)
        {
            // Removed before Stop, so that changes caused by the stop don't reach the listeners.
            sequencer.SequenceChanged -= OnSequenceChanged;
            sequencer.Stop();
        }
        Sequencer = null;
        _freeRoamSequence = null;
        _buildingSelectedSequence = null;
        _buyCarCinematicSequence = null;
        // Drops the subscribers of both events. They have to subscribe again for the next visit.
        _vehiclePurchased = default;
        _sequenceChanged = default;
        CursorNavigator?.UnInitAtGameModeStop();
        MenuContext.MenuContextManager.Reset();
        CameraIntroManager?.Delete();
        CameraIntroManager = null;
        ClearCars();
        VehicleDealerAnalyticsHelper.SendVehicleDealerExitedAnalytics(this);
    }

    protected override void OnGameModePostStop()
    {
        base.OnGameModePostStop();
        if (CameraManager.TryGetInstance is { MainFrame: not null } cameras)
            cameras.PopCamera(CameraTransition.Cut);
        // Cleared only here, so code that runs during OnGameModeStop can still find the showroom.
        Current = null;
        HeaderMenu = null;
    }

    /// <summary>
    /// The sequence must be a component of the same object.
    /// </summary>
    private T InitSequence<T>()
        where T : IVehicleDealerSequence
    {
        T sequence = GetComponent<T>()!;
        sequence._InitSequence(this);
        return sequence;
    }

    /// <summary>
    /// Creates the purchase of a car. It contains the price and, for players with a <see cref="QuorPlayerProfile"/>, the car with its setup. Other
    /// players get a new car of the same model from the services.
    /// </summary>
    internal static QuorPurchaseContext GetPrice(ModelDescription model, QuorVehicleProfile car) =>
        GameManager.TryGetInstance?.PlayerProfile is QuorPlayerProfile player
            ? model.GeneratePurchaseContext(car, player)
            : new QuorPurchaseContext(model.GetPurchasableBundle());

    private void ShowHeader()
    {
        if (HeaderMenu is not { } header)
            return;
        // Uses the current profile if it has the right type, otherwise the one that the helper
        // finds. The error is logged only if both fail.
        if ((GameManager.TryGetInstance?.PlayerProfile as QuorPlayerProfile ?? QuorPlayerProgressionHelper.FindProfile()) is { } player)
        {
            header.Display(
                player,
                _allowReturnToMap
                    ? UIHeaderMenu.DisplayFlags.Wallet | UIHeaderMenu.DisplayFlags.SwapBackForMap
                    : UIHeaderMenu.DisplayFlags.Wallet
            );
        }
        else
        {
            Logger.LogError(nameof(VehicleDealer), "Player profile cast failed");
        }
    }

    /// <summary>Starts the intro. Waits for the first menus, because the intro is shown above them.</summary>
    private void StartIntroWhenReady()
    {
        if (CameraIntroManager is null || Scenes.FindComponent<BaseUIFlowManager>() is not { } flow)
            return;
        // A flow that is already initialised is not waited for; otherwise OnInit starts the intro
        // later.
        if (flow.Initialized)
        {
            StartIntro();
            return;
        }
        _pendingFlow = flow;
        flow.OnInit += StartIntro;
    }

    private void StartIntro()
    {
        // Called directly or by OnInit. Removing the handler keeps a later OnInit from starting
        // the intro again.
        if (_pendingFlow != null)
            _pendingFlow!.OnInit -= StartIntro;
        _pendingFlow = null;
        // The manager can exist without an intro camera. The screen then stays visible, since no
        // end of an intro would show it again.
        if (CameraIntroManager is not { HaveIntroCamera: true } film)
            return;
        ShowScreen(false);
        // Added before Start, so that the header comes back even if the intro finishes at once.
        film.Finished += OnIntroFinished;
        film.Start();
    }

    private void OnIntroFinished() => ShowScreen(true);

    private void ShowScreen(bool isShown)
    {
        // Set even if there is no canvas to hide, because TrySelect depends on it.
        _isIntroShown = !isShown;
        if (HeaderMenu?.Canvas is { } screen)
            screen.Enabled = isShown;
    }

    /// <summary>
    /// ExitPinch forgets its progress when the last argument is false, so a pinch is dropped if the
    /// player leaves free roam, the camera moves closer or the return to the map is forbidden on
    /// the way.
    /// </summary>
    private void OnPinch(TouchDeviceInput.Pinch pinch) =>
        _pinch.Follow(
            pinch,
            _allowReturnToMap && Sequencer?.PeekSequence is FreeRoamVehicleDealerSequence && _cameraFreeRoam.IsAtMaxDistance
        );

    private void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType) =>
        _sequenceChanged.Alive?.Invoke(sequence, eventType);
}
