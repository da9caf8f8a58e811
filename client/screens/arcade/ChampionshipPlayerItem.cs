using QuorProfile;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>One position on the podium of a local championship.</summary>
public sealed class ChampionshipPlayerItem : Component
{
    [Authored]
    internal Label _position = null!;

    [Authored]
    internal Label _playerName = null!;

    [Authored]
    internal Label _vehicleName = null!;

    [Authored]
    internal Image _vehicle = null!;

    private QuorVehicleProfile? _shown;

    /// <param name="position">From 1.</param>
    public void Initialize(MainMenuData.ChampionshipRanking ranking, int position)
    {
        _position.Text = LocalizationTools.FormatOrdinal(position);
        _playerName.Text = Label.WithoutTags(ranking._nickname);
        _vehicleName.Text = ranking._vehicleProfile?.FindModelDescription()?.GetLocalizedName() ?? "";
        _vehicle.Enabled = false;
        // One of the player's own cars may have the same id. The copy has no id, so the two cars' pictures can't be mixed up.
        _shown = ranking._vehicleProfile is { } car ? new QuorVehicleProfile(car, QuorVehicleProfile.NoUniqueID) : null;
        VehicleSnapshotHelpers.LoadSnapshot(_shown, OnVehicleLoaded);
    }

    protected override void OnDestroy() => _shown = null;

    private void OnVehicleLoaded(QuorVehicleProfile? car, Sprite? picture)
    {
        if (picture is null || _shown is null || !ReferenceEquals(car, _shown))
            return;
        _vehicle.Sprite = picture;
        _vehicle.Enabled = true;
    }
}
