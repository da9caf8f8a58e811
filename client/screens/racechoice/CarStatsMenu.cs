using QuorProfile;
using Vehicle;

namespace Zorvik.UI;

/// <summary>The car with which somebody else has raced, and what it can do. Its figures are those of that very car.</summary>
public sealed class CarStatsMenu : Component
{
    /// <summary>Shows a single car, and so needs no row.</summary>
    [Authored] internal UIVehicleSelector _vehicleSelector = null!;
    [Authored] internal SceneObject _mainPanel = null!, _noDataText = null!;

    /// <param name="vehicleProfile">None when nothing is known of it.</param>
    public void Init(QuorVehicleProfile? vehicleProfile, RoadType targetedRoadType)
    {
        bool isKnown = vehicleProfile?.FindModelDescription() is not null;
        ShowContent(isKnown);
        _noDataText.SetActive(!isKnown);
        if (isKnown)
            _vehicleSelector.Display(ownerProfile: null, [vehicleProfile!], targetedRoadType, defaultSelectedProfile: null, useDefaultSelectedModelInstead: false, filter: null,
                forceStatisticsRefreshing: true, showWearBar: false);
    }

    /// <summary>Neither the car nor that it is missing is told while somebody is asked for it.</summary>
    public void ShowContent(bool enable)
    {
        _mainPanel.SetActive(enable);
        _noDataText.SetActive(false);
    }
}
