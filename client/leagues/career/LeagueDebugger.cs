using Zorvik.Common.Player;
using Zorvik.GameManagement;

/// <summary>For developers: holds the world map's league of the player as soon as he is signed in, for whoever looks into the scene.</summary>
public sealed class LeagueDebugger : Component
{
    public QuorLeagueProfile? Profile;

    protected override void OnFrame()
    {
        if (Profile is null && GameManager.TryGetInstance?.PlayerProfile?.IsSigned() == true)
            Profile = QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile;
    }
}
