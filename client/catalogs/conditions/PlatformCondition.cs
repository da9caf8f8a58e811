using Zorvik.Serialization;

/// <summary>Checks the platform.</summary>
public sealed class PlatformCondition : Condition
{
    [DtdSerializeField]
    internal ValidationType _validationType;

    [DtdSerializeField]
    internal Engine.Platform _platform = Engine.Platform.WindowsEditor;

    public enum ValidationType
    {
        CurrentPlatform = 0,
    }

    public override bool Evaluate() =>
        (_validationType == ValidationType.CurrentPlatform && Device.Platform == _platform) ^ _invertCondition;
}
