/*
 * Connects the friends' leaderboard to its panel. Init starts the leaderboard and fills the
 * placeholder in the title, while ResetPanel subscribes to LoadingFinished and resets the
 * leaderboard. The handler unsubscribes at the first answer, so one ResetPanel leads to at most
 * one _onLeadeboardLoaded.
 */
using Social;
using SocialGameplay;

namespace Zorvik.UI;

/// <summary>The ranking of the player and their friends.</summary>
public sealed class FriendsLeaguePanel : MainLeaguePanel
{
    [Authored]
    internal UIFriendsLeagueLeaderboard? _uiLeaderboard;

    /// <summary>Text with the placeholder "%%socialNetwork%%".</summary>
    [Authored]
    internal LocalizedRichText? _title;

    /// <summary>Invoked when the ranking has been loaded while the panel is visible.</summary>
    [Authored]
    internal EngineEvent _onLeadeboardLoaded = new();

    public override void Init(QuorLeagueProfile? profile)
    {
        base.Init(profile);
        if (_uiLeaderboard != null)
            _uiLeaderboard.InitializeLeaderboard();
        if (_title != null)
        {
            // Without a manager or an icon the placeholder is replaced by an empty text, so that
            // it doesn't stay readable in the title.
            _title.AddReplacementString(
                "%%socialNetwork%%",
                SocialGameplayManager.TryGetInstance?.GetSocialTypeIcon(SocialType.Facebook) ?? ""
            );
        }
    }

    public override void ResetPanel()
    {
        base.ResetPanel();
        if (_uiLeaderboard == null)
            return;
        // Remove, then add, so that repeated resets don't stack handlers.
        _uiLeaderboard.LoadingFinished -= OnLeaderboardLoaded;
        _uiLeaderboard.LoadingFinished += OnLeaderboardLoaded;
        _uiLeaderboard.ResetLeaderboard();
    }

    public override SceneObject? GetFirstSelectable() =>
        _uiLeaderboard != null && _uiLeaderboard.ScrollRect.ContentList is [var first, ..] ? first.SceneObject : null;

    private void OnLeaderboardLoaded(bool isSuccess)
    {
        _uiLeaderboard!.LoadingFinished -= OnLeaderboardLoaded;
        if (isSuccess && SceneObject.ActiveInHierarchy)
            _onLeadeboardLoaded.Invoke();
    }
}
