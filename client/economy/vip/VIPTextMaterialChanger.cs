using Zorvik.Common;

public sealed class VIPTextMaterialChanger : VIPMaterialChanger
{
    [Authored]
    internal Label _target = null!;

    [Authored(Optional = true)]
    internal Material? _standardMaterial;

    [Authored(Optional = true)]
    internal Material? _vipMaterial;

    public override void ApplyChanges()
    {
        if (!HasTarget(_target))
            return;
        bool isVIP = IsVIP();
        _target.Color = (isVIP ? VipColor : StandardColor).ForText();
        _target.Material = isVIP ? _vipMaterial : _standardMaterial;
    }
}
