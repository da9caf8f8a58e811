using Zorvik.Common.Player;
using Zorvik.GameManagement;

/// <summary>For developers: makes the player's league profile visible in the scene as soon as they are signed in.</summary>
public sealed class LeagueDebugger : Component
{
    public QuorLeagueProfile? Profile;

    protected override void OnFrame()
    {
        if (Profile is null && GameManager.TryGetInstance?.PlayerProfile?.IsSigned() == true)
            Profile = QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile;
    }
}
