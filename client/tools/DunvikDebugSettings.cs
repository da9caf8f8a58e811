/// <summary>Switches for developers, packed with the game.</summary>
public sealed class DunvikDebugSettings : DataAsset
{
    [Authored] internal bool _allowOfflineMode;
    [Authored] internal bool _forceOfflineMode;

    /// <summary>The game goes on when the servers don't answer.</summary>
    public bool AllowOfflineMode => _allowOfflineMode;

    /// <summary>The game runs without servers.</summary>
    public bool ForceOfflineMode => _forceOfflineMode;
}
