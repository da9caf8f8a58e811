using SocialGameplay;

namespace Social;

/// <summary>A card in the settings. It shows members the code with which they can sign in on other computers, and lets them invite others.</summary>
public sealed class ClubCard : Component
{
    [Authored] internal SceneObject _rows = null!;
    [Authored] internal Label _code = null!;

    // Bound to the button.
    public void OnInvite() => SocialGameplayManager.TryGetInstance?.OpenAppInvites("", null);

    private static SocialAPI? ClubApi => SocialGameplayManager.TryGetInstance?.GetSocialAPI(SocialType.Facebook);

    protected override void OnEnable()
    {
        if (ClubApi is { } way) way.StateChanged += Show;
        Show();
    }

    protected override void OnDisable()
    {
        if (ClubApi is { } way) way.StateChanged -= Show;
    }

    private void Show()
    {
        bool isMember = SocialGameplayManager.TryGetInstance?.IsConnected(SocialType.Facebook) == true;
        _rows.SetActive(isMember);
        if (isMember) _code.Text = Club.Code;
    }
}
