using Zorvik.Defines;
using Zorvik.Serialization;

/// <summary>Holds where a switch of the build is on.</summary>
public sealed class DefineCondition : Condition
{
    [DtdSerializeField] internal ValidationType _validationType;
    [DtdSerializeField] internal EnumDefines _define = EnumDefines.PREMIUM_GAMEPLAY;

    public enum ValidationType
    {
        DefineEnabled = 0,
    }

    public override bool Evaluate() =>
        (_validationType == ValidationType.DefineEnabled && DefineHelper.IsDefined(_define)) ^ _invertCondition;
}
