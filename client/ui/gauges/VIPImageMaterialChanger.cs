public sealed class VIPImageMaterialChanger : VIPMaterialChanger
{
    [Authored] internal Image _target = null!;
    [Authored(Optional = true)] internal Sprite? _standardImage, _vipImage;

    public override void ApplyChanges()
    {
        if (HasTarget(_target)) (_target.Color, _target.Sprite) = (StandardColor, IsVIP() && _vipImage != null ? _vipImage : _standardImage);
    }
}
