/// <summary>Lets developers see how an unhandled exception is reported.</summary>
public sealed class ThrowMeAnException : Component
{
    public void CrashForMe() => throw new Exception("Button press exception");
}
