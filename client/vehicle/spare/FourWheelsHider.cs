using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>Hides the wheel that is farthest from the camera, to save time. Only for cars whose body covers that wheel.</summary>
public sealed class FourWheelsHider : ICameraListener
{
    /// <summary>Order of comparison. If two wheels are equally far away, the earlier one is hidden.</summary>
    private static readonly FourWheel[] _order = [FourWheel.RearLeft, FourWheel.RearRight, FourWheel.FrontRight, FourWheel.FrontLeft];

    private readonly WheelParts?[] _wheels = new WheelParts?[(int)FourWheel.Count];
    private WheelParts? _hidden;

    public FourWheel HiddenWheel { get; private set; } = FourWheel.FrontLeft;

    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

    /// <summary>Finds the wheels, and hides their brakes permanently. Called again each time the car's graphics are rebuilt.</summary>
    public void UpdateGraphics()
    {
        // Show the hidden wheel first. Otherwise, a renderer that is still used would stay hidden.
        ShowHiddenWheel();
        _hidden = null;
        for (int i = 0; i < _wheels.Length; i++)
            _wheels[i] = WheelParts.Find(Transform, (FourWheel)i);
    }

    public override void BeforeCullingCamera(Camera camera)
    {
        if (GraphicsHelper.Is3DCamera(camera))
            HideFarthest(camera.Transform.Position);
    }

    protected override void OnEnable()
    {
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        base.OnEnable();
        UpdateGraphics();
        this.RegisterToActor(UpdateGraphics);
    }

    protected override void OnDisable()
    {
        _hidden?.Show(true);
        _hidden = null;
        Array.Clear(_wheels);
        this.UnregisterToActor(UpdateGraphics);
        base.OnDisable();
    }

    private void HideFarthest(Vector3 eye)
    {
        if (Array.IndexOf(_wheels, null) >= 0)
            return;
        float farthest = -1f;
        foreach (FourWheel wheel in _order)
        {
            float distance = Vector3.SquareDistance(_wheels[(int)wheel]!.Place.Position, eye);
            if (distance <= farthest)
                continue;
            farthest = distance;
            HiddenWheel = wheel;
        }
        WheelParts hidden = _wheels[(int)HiddenWheel]!;
        if (ReferenceEquals(hidden, _hidden))
            return;
        ShowHiddenWheel();
        hidden.Show(false);
        _hidden = hidden;
    }

    /// <summary>Shows the hidden wheel again, unless the car is a hidden ghost.</summary>
    private void ShowHiddenWheel()
    {
        if (GhostRenderManager.TryGetInstance?.GetGhostRendererEnables(Transform) ?? true)
            _hidden?.Show(true);
    }

    /// <summary>The renderers of a wheel.</summary>
    private sealed class WheelParts
    {
        private readonly List<Renderer> _renderers;

        private WheelParts(Transform place)
        {
            Place = place;
            _renderers = [.. place.GetComponentsInChildren<Renderer>(includeInactive: true)];
            if (place.FindChildRecursively("Stator", allowIncompleteName: true) is not { } stator)
                return;
            Transform? rotor = stator.FindChildRecursively("Rotor", allowIncompleteName: true);
            foreach (Renderer still in stator.GetComponentsInChildren<Renderer>(includeInactive: true))
            {
                if (rotor is not null && still.Transform.IsChildOf(rotor))
                    continue;
                still.Enabled = false;
                _renderers.Remove(still);
            }
        }

        public Transform Place { get; }

        public static WheelParts? Find(Transform car, FourWheel wheel) => car.FindWheel(wheel) is { } place ? new WheelParts(place) : null;

        public void Show(bool isShown)
        {
            foreach (Renderer renderer in _renderers)
                if (renderer != null)
                    renderer.Enabled = isShown;
        }
    }
}
