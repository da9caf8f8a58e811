using Zorvik.Common.Player;
using Zorvik.GameManagement;

/// <summary>For developers: stores the player's league profile once the player is signed in, so that it can be inspected in a debugger.</summary>
public sealed class LeagueDebugger : Component
{
    public QuorLeagueProfile? Profile;

    protected override void OnFrame()
    {
        if (Profile is null && GameManager.TryGetInstance?.PlayerProfile?.IsSigned() == true)
            Profile = QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile;
    }
}
