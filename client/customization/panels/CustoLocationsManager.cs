using System.Collections;
using Vehicle;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>Shows a button on each sticker location that faces the camera.</summary>
public sealed class CustoLocationsManager : Component
{
    /// <summary>Position relative to the car's centre on the ground, in metres, and the surface normal.</summary>
    [Storable]
    public struct Place(Vector3 point, Vector3 outward)
    {
        [Authored]
        internal Vector3 _point = point;

        [Authored]
        internal Vector3 _direction = outward;
    }

    /// <summary>
    /// A location's button is hidden if the cosine of the angle between the location's normal and the direction to the camera is lower than this.
    /// </summary>
    private const float MinViewCosine = 0.2f;

    private static Listeners<Action<int>> _custoLocationClickedEvent;

    /// <summary>One for each location.</summary>
    [Authored]
    internal Button[] _stickerLocationsButtons = [];

    [Authored]
    internal Place[] _places = [];

    /// <summary>Delay in seconds until the buttons are shown, because the camera moves first.</summary>
    [Authored]
    internal float _buttonsDisplayDelay = 1f;

    private Routine? _buttonsDisplayRoutine;
    private CustoPanelPreviewer? _panel;
    private bool _allowStickers;
    private bool _freeCam;
    private bool _isDisplayed;

    static CustoLocationsManager() => GameLoop.Ended += static () => _custoLocationClickedEvent = default;

    /// <summary>Raised with the id of the selected location.</summary>
    public static event Action<int> CustoLocationClickedEvent
    {
        add => _custoLocationClickedEvent.Add(value);
        remove => _custoLocationClickedEvent.Remove(value);
    }

    public void Init(CustoPanelPreviewer custoPanel)
    {
        _panel = custoPanel;
        Hide();
    }

    public void Display()
    {
        SceneObject.SetActive(true);
        TryeDisplayButtonsDelayed();
    }

    public void Hide()
    {
        StopWaiting();
        DisplayButtons(false);
        SceneObject.SetActive(false);
    }

    public void SetAllowStickers(bool allowStickers)
    {
        _allowStickers = allowStickers;
        // This object is inactive while the panel is opening. `Display` shows the buttons when the camera has moved.
        DisplayButtons(allowStickers && SceneObject.ActiveInHierarchy);
    }

    public void DisplayButtons(bool display)
    {
        _isDisplayed = display && !_freeCam;
        PlaceButtons();
    }

    public void TryeDisplayButtonsDelayed()
    {
        _freeCam = false;
        if (!SceneObject.ActiveInHierarchy || !_allowStickers)
            return;
        StopWaiting();
        _buttonsDisplayRoutine = StartRoutine(DisplayDelayed());
    }

    public void OnFreeCamStarted()
    {
        _freeCam = true;
        DisplayButtons(false);
    }

    // Bound to the buttons.
    public void OnCustoLocationClicked(int custoLocationId) => _custoLocationClickedEvent.Alive?.Invoke(custoLocationId);

    protected override void OnLateFrame()
    {
        if (_isDisplayed)
            PlaceButtons();
    }

    protected override void OnDestroy()
    {
        StopWaiting();
        _panel = null;
        base.OnDestroy();
    }

    private IEnumerator DisplayDelayed()
    {
        yield return new WaitSeconds(_buttonsDisplayDelay);
        _buttonsDisplayRoutine = null;
        DisplayButtons(true);
    }

    private void StopWaiting()
    {
        _buttonsDisplayRoutine?.Stop();
        _buttonsDisplayRoutine = null;
    }

    private void PlaceButtons()
    {
        Actor? car = _isDisplayed ? CustoPanelPreviewer.GetDisplayedVehicleActor() : null;
        Camera? eye = _panel?.ParentMenu?.CarCamera?._camera;
        for (int i = 0; i < _stickerLocationsButtons.Length; i++)
        {
            Button button = _stickerLocationsButtons[i];
            if (car == null || eye == null)
            {
                button.SceneObject.SetActive(false);
                continue;
            }
            Vector3 point = car.Transform.TransformPoint(_places[i]._point);
            Vector3 sight = (eye.Transform.Position - point).Normalized;
            button.SceneObject.SetActive(Vector3.Dot(car.Transform.TransformDirection(_places[i]._direction), sight) > MinViewCosine);
            Vector3 seen = eye.WorldToScreenPoint(point);
            button.Transform.Position = new Vector3(seen.X, seen.Y, 0f);
        }
    }
}
