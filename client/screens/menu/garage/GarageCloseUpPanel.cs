using DeduzazovudIrad;
using Vehicle;
using Zorvik.UI;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A close-up of the garage's car, which the player can look at from all sides.</summary>
public sealed class GarageCloseUpPanel : MainMenuPanel, IBackButtonUser
{
    // The camera's distances, from 0 (nearest) to 1 (farthest), and durations in seconds.
    private const float FirstDistance = 1f;
    private const float ShownDistance = 0.5f;
    private const float ApproachSeconds = 1.2f;
    private const float ClosingSeconds = 0.6f;

    [Authored]
    internal CameraCloseUp _closeUp = null!;

    [Authored]
    internal Transform _cameraAnchor = null!;

    [Authored]
    internal OrbitalCamLimitsExtern _outerLimits = null!;

    [Authored]
    internal OrbitalCamLimitsIntern _innerLimits = null!;

    /// <summary>Shows the button that opens the part in view, for players without a pointer.</summary>
    [Authored]
    internal ClosestPartOpenerAR _partPrompt = null!;

    /// <summary>Disabled during the close-up, because touches would turn the menu's camera.</summary>
    [Authored]
    internal SceneObject _touchArea = null!;

    private bool _isShown;

    public void Open() => Zorvik.Common.MainMenu.MainMenu.Current?.UIMainMenu?.ShowMenuPanel(this);

    // Bound to the button.
    public void OnZoomPressed() => _closeUp.OnGamepadRequestChangeZoom();

    public void OnBackButtonClicked() => ParentMenu?.Back();

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        parentMenu.HideHeader();
        parentMenu.HideNavigator();
    }

    public override void Show()
    {
        base.Show();
        if (_isShown || ParentMenu is not { CarCamera: { } camera } menu)
            return;
        _isShown = true;
        BackButton.TryGetInstance?.RegisterUser(this);
        MenuContext.MenuContextManager.PushContext(new CloseUpMenuContext(this, menu.MenuContext));
        _touchArea.SetActive(false);
        Vector3 sight = camera._camera.Transform.Forward;
        camera.SceneObject.SetActive(false);
        CameraManager.Instance.PushCamera(_closeUp.GetComponent<Camera>(), CameraTransition.Cut);
        _closeUp.SetCamLimitsExtern(_outerLimits);
        _closeUp.SetCamLimitsIntern(_innerLimits);
        _closeUp.LookAtTarget(_cameraAnchor, sight, FirstDistance);
        _closeUp.ApproachTo(ShownDistance, ApproachSeconds);
        foreach (ICloseUpBehavior behavior in _cameraAnchor.GetComponentsInChildren<ICloseUpBehavior>(includeInactive: true))
            behavior.StartCloseUp(_closeUp);
    }

    public override void Hide()
    {
        base.Hide();
        if (!_isShown)
            return;
        _isShown = false;
        foreach (ICloseUpBehavior behavior in _cameraAnchor.GetComponentsInChildren<ICloseUpBehavior>(includeInactive: true))
            behavior.EndCloseUp(forceClose: false);
        foreach (Actor car in _cameraAnchor.GetComponentsInChildren<Actor>())
            ActorHelper.ClosePartOpeners(car, ClosingSeconds);
        CameraManager.TryGetInstance?.PopCamera(CameraTransition.Cut);
        _touchArea.SetActive(true);
        BackButton.TryGetInstance?.UnregisterUser(this);
        if (ParentMenu is not { } menu)
            return;
        menu.CarCamera?.SceneObject.SetActive(true);
        menu.ShowHeader();
        menu.ShowNavigator();
    }

    protected override void OnDestroy()
    {
        // The menu may end during the close-up.
        if (_isShown)
            CameraManager.TryGetInstance?.PopCamera(CameraTransition.Cut);
        _isShown = false;
        base.OnDestroy();
    }

    /// <summary>Sticks and keys turn the camera instead of changing the selection, the triggers zoom.</summary>
    private sealed class CloseUpMenuContext(GarageCloseUpPanel panel, MenuContext? owner)
        : MenuContext(panel, owner, ContextFlags.UsePrimary | ContextFlags.UseSecondary | ContextFlags.UseZoom)
    {
        public override bool ShouldShowBackButton() => true;

        public override void SetupHelpBar() => Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DealerCloseUp);

        protected override void _OnPrimaryMove(AxisEventData data) => panel._closeUp.OnGamepadRequestMove(data);

        protected override void _OnSecondaryMove(AxisEventData data) => panel._closeUp.OnGamepadRequestMove(data);

        protected override void _OnZoom(AxisEventData data) => panel._closeUp.OnGamepadRequestZoom(data);

        protected override void _OnAlternativeMenu3(EventData? data) => _OnAlternativeMenu2(data);

        protected override void _OnAlternativeMenu2(EventData? data)
        {
            if (panel._partPrompt.ToggleFocused())
                data?.Use();
        }
    }
}
