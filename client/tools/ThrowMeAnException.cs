/// <summary>Shows developers what becomes of an error that nobody expects.</summary>
public sealed class ThrowMeAnException : Component
{
    public void CrashForMe() => throw new Exception("Button press exception");
}
