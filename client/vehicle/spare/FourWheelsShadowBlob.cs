/*
 * Adds to the plain shadow blob a placer that fits it to the ground and to tunnels. The placer is
 * created after the base class is enabled and released when it is disabled; in between, each
 * geometry update runs it. Without a placer, tunnel calls do nothing and IsInTunnel is false.
 */
namespace Zorvik.Racing.Rendering;

/// <summary>A simple shadow on the ground below a car.</summary>
public sealed class FourWheelsShadowBlob : ShadowBlob
{
    [Authored]
    internal bool _smartPlacement = true;

    private FourWheelsShadowPlacer? _placer;

    /// <summary>Whether the corners of the shadow follow the ground below each wheel.</summary>
    public bool SmartPlacement
    {
        get => _smartPlacement;
        set => _smartPlacement = value;
    }

    public bool IsInTunnel() => _placer is { IsInTunnel: true };

    public void OnEnterTunnel(bool entering) => _placer?.OnEnterTunnel(entering);

    protected override void OnEnable()
    {
        base.OnEnable();
        if (this != null)
            _placer = new FourWheelsShadowPlacer(this, _smartPlacement);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _placer?.Release();
        _placer = null;
    }

    protected override bool UpdateShadowGeometry()
    {
        if (!base.UpdateShadowGeometry())
            return false;
        // Runs only after the base class has updated the geometry successfully.
        _placer?.Update();
        return true;
    }

    protected override void UpdateLightReceived()
    {
        if (ShadowProbesReceiver is not { } receiver || _placer is null)
            return;
        // The tunnel's light scales the measured value before it enters the filter, so the mean
        // also softens the change at a tunnel's ends.
        LightReceivedFilter!.Add(receiver.CurrentShadowParam.X * _placer.UpdateTunnelLight());
        LightReceived = LightReceivedFilter.Mean;
    }
}
