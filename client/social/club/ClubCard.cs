using SocialGameplay;

namespace Social;

/// <summary>
/// Part of the settings. Shows members of the club the code with which they sign in, and lets them invite other players. The club is the game's own
/// social network, of the type <see cref="SocialType.Facebook"/>.
/// </summary>
public sealed class ClubCard : Component
{
    [Authored]
    internal SceneObject _rows = null!;

    [Authored]
    internal Label _code = null!;

    // Bound to the button.
    public void OnInvite() => SocialGameplayManager.TryGetInstance?.OpenAppInvites("", null);

    private static SocialAPI? ClubApi => SocialGameplayManager.TryGetInstance?.GetSocialAPI(SocialType.Facebook);

    protected override void OnEnable()
    {
        if (ClubApi is { } way)
            way.StateChanged += Show;
        Show();
    }

    protected override void OnDisable()
    {
        if (ClubApi is { } way)
            way.StateChanged -= Show;
    }

    private void Show()
    {
        bool isMember = SocialGameplayManager.TryGetInstance?.IsConnected(SocialType.Facebook) == true;
        _rows.SetActive(isMember);
        if (isMember)
            _code.Text = Club.Code;
    }
}
