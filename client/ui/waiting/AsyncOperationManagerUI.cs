/// <summary>Marks the screen on which waits are shown.</summary>
public sealed class AsyncOperationManagerUI : Component;
