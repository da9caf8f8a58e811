using Zorvik.Defines;
using Zorvik.Serialization;

/// <summary>Checks whether a define of the build is set.</summary>
public sealed class DefineCondition : Condition
{
    [DtdSerializeField]
    internal ValidationType _validationType;

    [DtdSerializeField]
    internal EnumDefines _define = EnumDefines.PREMIUM_GAMEPLAY;

    public enum ValidationType
    {
        DefineEnabled = 0,
    }

    public override bool Evaluate() =>
        (_validationType == ValidationType.DefineEnabled && DefineHelper.IsDefined(_define)) ^ _invertCondition;
}
