/*
 * Gives other code access to the selector's layout parts, so that it can read or replace them. The
 * setters only store the reference; they neither subscribe to events nor redraw anything. Event
 * handlers and number formats are attached in OnWake, so parts that need them must be set before
 * it runs. Other parts take effect the next time the selector updates them.
 */
namespace Zorvik.UI;

// The parts of the selector. Layouts may leave out any of them.
public partial class UIVehicleSelector
{
    public VehicleSelectorParameters VehicleSelectorParameters
    {
        get
        {
            // A layout without parameters gets a new asset on the first read. It is stored, so
            // later reads return the same object.
            if (_vehicleSelectorParameters == null)
                _vehicleSelectorParameters = DataAsset.Create<VehicleSelectorParameters>();
            return _vehicleSelectorParameters;
        }
        set => _vehicleSelectorParameters = value;
    }

    public Gauge? GaugeSpeed
    {
        get => _gaugeSpeed;
        set => _gaugeSpeed = value;
    }

    public Gauge? GaugeAcc
    {
        get => _gaugeAcc;
        set => _gaugeAcc = value;
    }

    public Gauge? GaugeBrake
    {
        get => _gaugeBrake;
        set => _gaugeBrake = value;
    }

    public Gauge? GaugeAgility
    {
        get => _gaugeAgility;
        set => _gaugeAgility = value;
    }

    public TextAnimator? TextAnimatorSpeed
    {
        get => _textAnimatorSpeed;
        // SetNumberFormats gives the animators their format in OnWake. One that is set later keeps
        // the format it has.
        set => _textAnimatorSpeed = value;
    }

    public TextAnimator? TextAnimatorAcc
    {
        get => _textAnimatorAcc;
        set => _textAnimatorAcc = value;
    }

    public TextAnimator? TextAnimatorBrake
    {
        get => _textAnimatorBrake;
        set => _textAnimatorBrake = value;
    }

    public TextAnimator? TextAnimatorAgility
    {
        get => _textAnimatorAgility;
        set => _textAnimatorAgility = value;
    }

    public TextAnimator? TextAnimatorIP
    {
        get => _textAnimatorIP;
        set => _textAnimatorIP = value;
    }

    public ScrollRectSnap? ScrollRectCar
    {
        // Callers test this with "is { }", which looks at the bare reference, so they read Alive
        // through the property and not the field.
        get => _scrollRectCar.Alive;
        set => _scrollRectCar = value;
    }

    public Label? TextCarName
    {
        get => _textCarName;
        set => _textCarName = value;
    }

    public Image? ImageManufacturer
    {
        get => _imageManufacturer;
        // Gets its sprite from LoadSprites, so a new image isn't filled until the car's details
        // are next updated.
        set => _imageManufacturer = value;
    }

    public Image? ImageClassBlazon
    {
        get => _imageClassBlazon;
        set => _imageClassBlazon = value;
    }

    public LocalizedRichText? TextNoCarClass
    {
        get => _textNoCarClass;
        set => _textNoCarClass = value;
    }

    public LocalizedRichText? TextNoCarModel
    {
        get => _textNoCarModel;
        set => _textNoCarModel = value;
    }

    public UiRect? PanelCarName
    {
        get => _panelCarName;
        set => _panelCarName = value;
    }

    public UiRect? PanelGauge
    {
        get => _panelGauge;
        set => _panelGauge = value;
    }

    public UiRect? PanelUnavailable
    {
        get => _panelUnavailable;
        set => _panelUnavailable = value;
    }

    public Label? textAvailable
    {
        get => _textAvailable;
        set => _textAvailable = value;
    }

    public Gauge? GaugeAvailable
    {
        get => _gaugeAvailable;
        set => _gaugeAvailable = value;
    }

    public Image? VehicleBroken
    {
        get => _vehicleBroken;
        set => _vehicleBroken = value;
    }

    public GridLayoutGroupDynamic? Content
    {
        get => _content.Alive;
        // FillCell and EmptyCell are attached to the grid present in OnWake; without them, its
        // cells get no cars.
        set => _content = value;
    }

    public DragIntention? DragIntention
    {
        get => _dragIntention;
        set => _dragIntention = value;
    }

    public UISoundPlayer? SoundPlayer
    {
        get => _soundPlayer;
        set => _soundPlayer = value;
    }

    public SoundClip? SoundScroll
    {
        get => _soundScroll;
        set => _soundScroll = value;
    }

    public SceneObject? PanelIP
    {
        get => _panelIP;
        set => _panelIP = value;
    }

    public UIVehicleSelectorCarDealersHub? CarDealersHub
    {
        get => _carDealersHub.Alive;
        // Refreshed with the row's contents, but only in layouts that have both the row and the
        // grid.
        set => _carDealersHub = value;
    }

    /// <summary>
    /// Has no setter. OnWake attaches the quick repair button of this bar, and OnDestroy detaches
    /// it.
    /// </summary>
    public WearBar? WearBar => _wearBar.Alive;
}
