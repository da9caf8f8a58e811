using Zorvik.Common.Player;
using Zorvik.Network;

namespace Zorvik.Common.UI;

/// <summary>Displays the information that players need for support requests, such as their id and the game's version.</summary>
public sealed class PlayerProfileInfoDisplay : Component
{
    [Storable]
    public sealed class DisplaySettings
    {
        [Authored]
        internal bool _displayServerUID;

        [Authored]
        internal bool _displayNickname;

        [Authored]
        internal bool _displayClientVersion;

        [Authored]
        internal bool _displayBuildVersion;

        [Authored]
        internal bool _displayLatestCL;

        [Authored]
        internal bool _displayServerName;
    }

    [Authored]
    internal Label _displayText = null!;

    [Authored]
    internal string _elementsSeparator = " - ";

    // Settings for developer servers and for live servers.
    [Authored]
    internal DisplaySettings _defaultDisplaySettings = new();

    [Authored]
    internal DisplaySettings _realLiveDisplaySettings = new();

    private bool _hasStarted;

    public void DisplayInfo(IPlayerProfile profile)
    {
        bool hasNetwork = INetworkManager.HasInstance;
        DisplaySettings shown = hasNetwork && INetworkManager.Instance.IsRealLive ? _realLiveDisplaySettings : _defaultDisplaySettings;
        string text = shown._displayServerUID ? profile.ServerUID : "";
        Add(shown._displayNickname, Label.WithoutTags(profile.Nickname));
        if (GameManager.TryGetInstance?.ServerSettings is { } versions)
        {
            Add(shown._displayClientVersion, versions.ClientVersion);
            Add(shown._displayBuildVersion, versions.BuildVersion);
            Add(shown._displayLatestCL, $"{versions.LatestCL}");
        }
        Add(shown._displayServerName && hasNetwork, hasNetwork ? INetworkManager.CurrentServerName : "");
        _displayText.Text = text;

        void Add(bool isShown, string part)
        {
            if (isShown && part.Length > 0)
                text += _elementsSeparator + part;
        }
    }

    /// <summary>Updates the information, because the player's name may have changed.</summary>
    protected override void OnEnable()
    {
        if (_hasStarted && GameManager.TryGetInstance?.PlayerProfile is { } profile)
            DisplayInfo(profile);
    }

    protected override void OnFirstFrame()
    {
        _hasStarted = true;
        if (GameManager.TryGetInstance?.PlayerProfile is { } profile)
        {
            DisplayInfo(profile);
            return;
        }
        Logger.LogError(nameof(PlayerProfileInfoDisplay), "No game manager or player profile game context found : disabling.");
        SceneObject.SetActive(false);
    }
}
