using Zorvik.Kivo.Player;

/// <summary>Base class for components that change the look of a text or an image if the player is a VIP.</summary>
public class VIPMaterialChanger : Component
{
    [Authored]
    internal Color _standardColor = Color.White;

    [Authored]
    internal Color _vipColor = Color.White;

    private KivoPublicPlayerProfile? _forcedPlayerProfile;

    public Color StandardColor => _standardColor;
    public Color VipColor => _vipColor;

    public bool IsVIP() => _forcedPlayerProfile?.IsVIP ?? KivoPlayerProfile.Current?.IsVIP == true;

    public virtual void SetColor(Color color)
    {
        _standardColor = color;
        ApplyChanges();
    }

    public virtual void UpdateVIPStatus() => ApplyChanges();

    public virtual void ApplyChanges() { }

    /// <summary>Uses the profile of another player instead of the local one.</summary>
    public void ForcePlayerProfile(KivoPublicPlayerProfile? profile) => _forcedPlayerProfile = profile;

    private protected bool HasTarget(Graphic? target)
    {
        if (target != null)
            return true;
        Logger.LogError(GetType().Name, "No target, ABORT!");
        return false;
    }
}
