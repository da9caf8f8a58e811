using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;

/// <summary>Colours a part of a screen that belongs to a player: gold for subscribers, else its own colour.</summary>
public abstract class VIPMaterialChanger : Component
{
    [Authored] internal Color _standardColor = Color.White;

    private KivoPublicPlayerProfile? _forcedProfile;

    private bool IsVIP => _forcedProfile is { } other ? other.IsVIP
        : GameManager.TryGetInstance?.PlayerProfile is { IsVIP: true };

    public void SetColor(Color color)
    {
        _standardColor = color;
        ApplyChanges();
    }

    /// <summary>Follows another player from now on, not the one who plays here.</summary>
    public void ForcePlayerProfile(KivoPublicPlayerProfile profile)
    {
        _forcedProfile = profile;
        ApplyChanges();
    }

    protected override void OnEnable() => ApplyChanges();

    protected abstract Graphic? FindTarget();

    private void ApplyChanges()
    {
        if (FindTarget() is { } target && target != null) target.Color = IsVIP ? KivoConstants.GOLD_COLOR : _standardColor;
        else Logger.LogError(GetType().Name, "No target, ABORT!");
    }
}

public sealed class VIPTextMaterialChanger : VIPMaterialChanger
{
    [Authored] internal Label _target = null!;

    protected override Graphic? FindTarget() => _target;
}

public sealed class VIPImageMaterialChanger : VIPMaterialChanger
{
    [Authored] internal Image _target = null!;

    protected override Graphic? FindTarget() => _target;
}
