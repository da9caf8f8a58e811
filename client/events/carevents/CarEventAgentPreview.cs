using DeduzazovudIrad;
using MessageBoard;
using RaceData;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Race;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>The phase before the event, in which players can test its car.</summary>
public sealed class CarEventAgentPreview : CarEventAgent
{
    [DtdSerializeField]
    internal VehicleProfileGeneratorSettings _vehicleSettings = new();

    [DtdSerializeField]
    internal int _raceUID;

    public VehicleProfileGeneratorSettings VehicleSettings => _vehicleSettings;

    protected override SeasonalContentPhase Phase => SeasonalContentPhase.Preview;
    protected override VehicleProfileGeneratorSettings LoanCar => _vehicleSettings;

    public override void Trigger()
    {
        if (!Join() || CarEventDescription is not { } description)
            return;
        ConfirmDialogManager
            .TryGetInstance?.QueueDialog(
                "CAREVENT_TESTDRIVE",
                answer =>
                {
                    if (answer.Result == DialogButtonResult.Confirm)
                        LaunchTestDrive();
                },
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            )
            ?.AddReplacementString(DialogTextPart.Body, "%%carName%%", CarEventHelpers.GetVehicleName(description, Phase));
    }

    public void LaunchTestDrive()
    {
        if (GenerateRaceModeData() is { } data)
            TestDriveHelper.LaunchTestDrive(data);
    }

    public override PermissionFlags GetShopPermissions() =>
        PermissionFlags.CloseUpParkedCars | PermissionFlags.UnselectBuildings | PermissionFlags.ReturnToMap;

    public override bool CanPurchaseGoalVehicle(int vehicleUID) => false;

    public override CarEventRaceData? GenerateRaceModeData()
    {
        if (MapElementCatalog.Current is not { } map || !map.ContainsRace(_raceUID))
            return null;
        return new CarEventRaceData(
            this,
            null,
            null,
            map.FindMapElementRace(_raceUID),
            RaceModeModifier.TestDrive,
            RaceDataPresets.Default | RaceModeDataParameters.PracticeMode,
            float.MaxValue
        );
    }
}
