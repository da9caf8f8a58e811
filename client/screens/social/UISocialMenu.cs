namespace Zorvik.UI;

/// <summary>The player's friends, and how he invites others.</summary>
public sealed class UISocialMenu : IMenu
{
    public enum SocialCategory
    {
        FriendList = 0,
        Invite = 1,
    }

    /// <summary>By their category.</summary>
    [Authored] internal List<SceneObject> _panels = [];

    public void DisplaySocialMenu(SocialCategory socialCategory)
    {
        for (int i = 0; i < _panels.Count; i++) _panels[i].SetActive(i == (int)socialCategory);
        Show();
        RefreshSelection();
    }
}
