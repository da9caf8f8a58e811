/// <summary>Marks the screen on which loading indicators are displayed.</summary>
public sealed class AsyncOperationManagerUI : Component;
