using System.Text;

namespace Zorvik.Network;

/// <summary>Shows testers which duel this is, and whether the rival is an AI.</summary>
public sealed class GSRTSessionInfoIndicator : Component
{
    /// <summary>The domain of all duel servers, which isn't displayed.</summary>
    private const string CommonHostSuffix = ".kivo.invalid";

    [Authored]
    internal bool _displayHostURL;

    [Authored]
    internal bool _displayMatchId = true;

    [Authored]
    internal bool _displayPlayerPeerId = true;

    [Authored]
    internal bool _displayIsPlayingAlone = true;

    [Authored]
    internal float _secondsBetweenUpdates = 1f;

    /// <summary>Defaults to the label on the same object.</summary>
    [Authored]
    internal Label? _text;

    private float _timer;
    private GSRTSessionInfo? _sessionInfo;

    protected override void OnFirstFrame()
    {
        bool isWanted = _displayHostURL || _displayMatchId || _displayPlayerPeerId || _displayIsPlayingAlone;
        if (GSRTPingIndicator.ShowForTesters(this, isWanted) && TrySetSession())
            RefreshText();
    }

    protected override void OnFrame()
    {
        _timer += Clock.FrameTime;
        if (_timer < _secondsBetweenUpdates)
            return;
        _timer -= _secondsBetweenUpdates;
        if (_sessionInfo is not null || TrySetSession())
            RefreshText();
    }

    private bool TrySetSession()
    {
        if (GSRTManager.TryGetInstance is not { } manager)
        {
            Logger.LogWarning(nameof(GSRTSessionInfoIndicator), "No GSRTManager found.");
            return false;
        }
        _sessionInfo = manager.RTSessionInfo;
        return true;
    }

    private void RefreshText()
    {
        if (_sessionInfo is not { } session)
            return;
        var lines = new StringBuilder("Session infos :");
        if (_displayHostURL && session.HostURL.Length > 0)
        {
            lines.Append(
                $"\n- Host : {session.HostURL.Replace(CommonHostSuffix, "", StringComparison.OrdinalIgnoreCase)}:{session.PortId}"
            );
        }
        if (_displayMatchId && session.MatchId.Length > 0)
            lines.Append($"\n- Match : {session.MatchId}");
        if (_displayPlayerPeerId)
            lines.Append($"\n- Peer ID : {session.PeerId}");
        if (_displayIsPlayingAlone)
            lines.Append($"\n- Rival : {(session.IsPlayingAlone ? "AI" : "Human")}");
        if (_text == null)
            _text = GetComponent<Label>();
        if (_text != null)
            _text.Text = lines.ToString();
    }
}
