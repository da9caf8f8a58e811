using Zorvik.Common;

public sealed class VIPTextMaterialChanger : VIPMaterialChanger
{
    [Authored] internal Label _target = null!;
    [Authored(Optional = true)] internal Material? _standardMaterial, _vipMaterial;

    public override void ApplyChanges()
    {
        if (!HasTarget(_target)) return;
        bool isVIP = IsVIP();
        (_target.Color, _target.Material) = ((isVIP ? VipColor : StandardColor).ForText(), isVIP ? _vipMaterial : _standardMaterial);
    }
}
