/*
 * Gives a label the colour and material that match the VIP status, each time ApplyChanges runs.
 */
using Zorvik.Common;

public sealed class VIPTextMaterialChanger : VIPMaterialChanger
{
    [Authored]
    internal Label _target = null!;

    [Authored]
    internal Material? _standardMaterial;

    [Authored]
    internal Material? _vipMaterial;

    public override void ApplyChanges()
    {
        if (!HasTarget(_target))
            return;
        // Read once, so that colour and material follow the same status.
        bool isVIP = IsVIP();
        _target.Color = (isVIP ? VipColor : StandardColor).ForText();
        _target.Material = isVIP ? _vipMaterial : _standardMaterial;
    }
}
