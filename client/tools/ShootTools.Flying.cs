using System.Text;
using Zorvik.Graphics;
using Zorvik.Kivo.Circuits;
using Zorvik.TrackCommon;
using ZorvikCommon.Debug;

namespace Zorvik.Common.Tools;

// The free camera and the help texts.
public sealed partial class ShootTools
{
    // In metres.
    private const float StartHeight = 10f;
    private const float ShadowDistance = 120f;

    private const string FlyingHelp =
        "Move camera : WASD / Left Analog.\nRotate camera : Mouse / Right Analog.\nGo up : R / RT.\nGo down : F / LT.\n"
        + "Accelerate : Space / RB.\nAccelerate rotation : LB.\n";

    private static readonly Vector2 _topRight = Vector2.One;
    private static readonly Vector2 _bottomRight = new(1f, 0f);
    private static readonly Vector2 _bottomLeft = Vector2.Zero;

    private FreeFlyCamera? _freeFlyCamera;
    private List<List<int>>? _hiddenBlocks;
    private bool _isFreeFlyCamEnabled;
    private SceneObject? _panels;
    private Label _stateText = null!;
    private Label _keymapText = null!;
    private Label _controlFreeCameraText = null!;

    public bool IsKeymapDisplayed
    {
        get => _panels != null && FaceOf(_keymapText).ActiveSelf;
        private set => FaceOf(_keymapText).SetActive(value);
    }

    public bool IsFreeFlyCamEnabled => _isFreeFlyCamEnabled;

    private static KivoTrackVisibilty? Visibility => TrackNetwork.Track.Current?.Visibility as KivoTrackVisibilty;

    /// <summary>Turns the free camera on or off. It can only be turned on while the tool is active.</summary>
    public void SetActiveFreeFlyCam(bool isActive)
    {
        if (isActive != _isFreeFlyCamEnabled && (_enabled || !isActive))
            ToggleFreeFlyCam();
    }

    private void ToggleFreeFlyCam()
    {
        _isFreeFlyCamEnabled = !_isFreeFlyCamEnabled;
        HandleFreeFlyCamActivation();
    }

    private void HandleFreeFlyCamActivation()
    {
        ToggleTrackVisibility();
        if (_isFreeFlyCamEnabled)
        {
            if (_freeFlyCamera == null)
                _freeFlyCamera = MakeFreeFlyCamera();
            Vector3 start =
                CurrentTrack.HasInstance && _raceMode?.GetRace()?.MarkerTimes is [var first, ..]
                    ? CurrentTrack.GetTransformRoadCenter(first).Position
                    : Vector3.Zero;
            _freeFlyCamera.Reposition(start + Vector3.Up * StartHeight, Quaternion.Identity);
        }
        if (_freeFlyCamera != null)
            _freeFlyCamera.SceneObject.SetActive(_isFreeFlyCamEnabled);
        DisplayShootToolState();
    }

    /// <summary>Shows the whole track while the free camera is active. Otherwise, parts that can't be seen from the road stay hidden.</summary>
    private void ToggleTrackVisibility()
    {
        if (Visibility is not { } visibility)
            return;
        if (_isFreeFlyCamEnabled)
        {
            _hiddenBlocks = [.. visibility.HiddenBlocks];
            visibility.UpdateHiddenBlocks();
            for (int i = 0; i < visibility.HiddenBlocks.Count; i++)
                visibility.HiddenBlocks[i] = [];
        }
        else if (_hiddenBlocks is { } hidden)
        {
            for (int i = 0; i < Math.Min(hidden.Count, visibility.HiddenBlocks.Count); i++)
                visibility.HiddenBlocks[i] = [.. hidden[i]];
            _hiddenBlocks = null;
        }
    }

    /// <summary>Adds a camera that draws over the race's view, with the same settings.</summary>
    internal static void AddCamera(SceneObject holder)
    {
        var camera = holder.AddComponent<Engine.Camera>();
        if (CameraManager.MainFrameCurrentCamera is { } shown)
        {
            camera.FarPlane = shown.FarPlane;
            camera.CullingMask = shown.CullingMask;
            camera.Clear = shown.Clear;
            camera.BackgroundColor = shown.BackgroundColor;
            camera.Depth = shown.Depth + 0.5f;
        }
        holder.AddComponent<SunShadows>().Distance = ShadowDistance;
        holder.AddComponent<ZorvikCamera>();
    }

    private FreeFlyCamera MakeFreeFlyCamera()
    {
        var holder = new SceneObject("Free camera");
        holder.SetActive(false);
        holder.Transform.SetParent(Transform, keepWorldPlace: false);
        AddCamera(holder);
        return holder.AddComponent<FreeFlyCamera>();
    }

    private void OpenPanels()
    {
        _panels = DeveloperOverlay.Open(nameof(ShootTools));
        _panels.Transform.SetParent(Transform, keepWorldPlace: false);
        _stateText = AddPanel("", _bottomLeft, new Vector2(270f, 64f));
        _keymapText = AddPanel(GenerateKeyMapText(), _bottomRight, new Vector2(340f, 350f));
        _controlFreeCameraText = AddPanel(FlyingHelp, _topRight, new Vector2(400f, 200f));
        IsKeymapDisplayed = _showKeymapOnStart;
        DisplayShootToolState();
    }

    private static string GenerateKeyMapText()
    {
        var keys = new StringBuilder();
        foreach ((Action action, Key key) in _keymap)
            keys.Append(action).Append(" : ").Append(key).Append('\n');
        return keys.ToString();
    }

    private void ClosePanels()
    {
        Destroy(_panels);
        if (_freeFlyCamera != null)
            Destroy(_freeFlyCamera!.SceneObject);
        _panels = null;
        _freeFlyCamera = null;
        _hiddenBlocks = null;
    }

    private void DisplayShootToolState()
    {
        if (_panels == null)
            return;
        _stateText.Text = !_enabled
            ? "Shoot tool disabled.\nPress U to enable."
            : $"Shoot tool enabled.\nFree fly camera {(_isFreeFlyCamEnabled ? "enabled" : "disabled")}.";
        FaceOf(_stateText).GetComponent<Image>()!.Color =
            !_enabled ? new Color(0f, 0f, 0f, 0.8f)
            : _isFreeFlyCamEnabled ? new Color(0f, 0.8f, 0f, 0.5f)
            : new Color(0f, 0f, 0.8f, 0.5f);
        FaceOf(_controlFreeCameraText).SetActive(_isFreeFlyCamEnabled);
    }

    private static SceneObject FaceOf(Label label) => label.Transform.Parent!.SceneObject;

    private Label AddPanel(string text, Vector2 corner, Vector2 size)
    {
        Label label = DeveloperOverlay.AddText(_panels!, text, corner, Vector2.Zero);
        ((UiRect)label.Transform.Parent!).SizeDelta = size;
        return label;
    }
}
