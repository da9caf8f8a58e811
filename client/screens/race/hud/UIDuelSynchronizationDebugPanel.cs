using System.Collections;
using System.Globalization;
using Zorvik.Network;

namespace Zorvik.Kivo.Race.UI;

/// <summary>
/// For developers: shows a duel's start time and a sequence of colours. Two devices that start at the same time show the same colours.
/// </summary>
public sealed class UIDuelSynchronizationDebugPanel : Singleton<UIDuelSynchronizationDebugPanel>
{
    [Authored]
    internal Image? _displayContainer;

    [Authored]
    internal Label? _startTimeText;

    /// <summary>Seconds for which each colour is shown, and for the dark intervals.</summary>
    [Authored]
    internal float _displaysDurations = 1f;

    /// <summary>Whether to show the panel. Always false on a live server.</summary>
    public static bool ShouldShow =>
        GSRTManager.TryGetInstance is { DebugSynchronization: true }
        && !(INetworkManager.HasInstance && INetworkManager.Instance.IsRealLive)
        && GameManager.TryGetInstance?.PlayerProfile?.IsOnARealLiveServer != true;

    /// <param name="startRaceTime">In server time.</param>
    public IEnumerator DisplayRoutine(DateTime startRaceTime)
    {
        SceneObject.SetActive(true);
        if (_startTimeText is null)
            Warn(nameof(_startTimeText));
        else
            _startTimeText.Text = startRaceTime.ToString("yyyy/MM/dd HH:mm:ss.fff", CultureInfo.InvariantCulture);
        float time = 0f;
        float end = 0f;
        foreach (Color? color in new Color?[] { Color.Red, null, Color.Green, null, Color.Blue })
        {
            Show(color);
            for (end += _displaysDurations; time < end; time += Clock.UnscaledFrameTime)
                yield return null;
        }
        SceneObject.SetActive(false);
        Enabled = false;
    }

    protected override void OnFirstFrame()
    {
        Show(null);
        if (ShouldShow)
            return;
        SceneObject.SetActive(false);
        Enabled = false;
    }

    protected override void OnDestroy()
    {
        _displayContainer = null;
        _startTimeText = null;
        base.OnDestroy();
    }

    private static void Warn(string field) => Logger.LogWarning(nameof(UIDuelSynchronizationDebugPanel), $"{field} field is null");

    private void Show(Color? color)
    {
        if (_displayContainer is null)
        {
            Warn(nameof(_displayContainer));
            return;
        }
        _displayContainer.SceneObject.SetActive(color is not null);
        if (color is { } shown)
            _displayContainer.Color = shown;
    }
}
