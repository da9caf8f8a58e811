/// <summary>
/// Chooses an image's sprite by VIP status whenever ApplyChanges runs, which the inherited SetColor
/// and UpdateVIPStatus both trigger.
/// </summary>
public sealed class VIPImageMaterialChanger : VIPMaterialChanger
{
    [Authored]
    internal Image _target = null!;

    [Authored]
    internal Sprite? _standardImage;

    [Authored]
    internal Sprite? _vipImage;

    public override void ApplyChanges()
    {
        if (HasTarget(_target))
        {
            // VIPs get the standard colour too; only the sprite differs, and without a VIP sprite
            // the standard one stays.
            _target.Color = StandardColor;
            _target.Sprite = IsVIP() && _vipImage != null ? _vipImage : _standardImage;
        }
    }
}
