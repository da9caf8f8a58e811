namespace Zorvik.Inputs;

/// <summary>Offsets its object while a device for menu control is connected.</summary>
public sealed class AnchorOffsetDeviceConnectionHandler : DeviceConnectionHandler
{
    [Authored]
    internal Vector2 _anchorOffset;

    public Vector2 AnchorOffset
    {
        get => _anchorOffset;
        set => _anchorOffset = value;
    }

    protected override void OnFirstDeviceAttached() => ((UiRect)Transform).AnchoredPosition += _anchorOffset;

    protected override void OnLastDeviceDetached() => ((UiRect)Transform).AnchoredPosition -= _anchorOffset;
}
