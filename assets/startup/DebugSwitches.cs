using Zorvik.Assets.Series;

namespace Zorvik.Assets.Startup;

/// <summary>Options for developers that are set before the game starts, such as playing without servers.</summary>
internal sealed class DebugSwitches : ContentPiece
{
    public override void Build(ContentOutput content) =>
        content.Resource(nameof(DunvikDebugSettings), content.Data<DunvikDebugSettings>(nameof(DunvikDebugSettings), settings =>
            {
                // How distant rivals and the cars of remote players move. Races and duels are tuned with these values.
                settings._noFakeSimulation = false;
                settings._positionLerpCoefficient = 0.05f;
                settings._controlledRemotelyPositionLerpCoefficient = 0.05f;
                settings._rotationLerpCoefficient = 0.05f;
                settings._controlledRemotelyRotationLerpCoefficient = 0.1f;
                settings._motionDamperCorrectionDeltaTime = 1f;
                settings._defaultVehicleProfile = content.Data<VehicleProfileGenerator>("AcademyCar", static academy => academy._instance =
                        new VehicleProfileGeneratorSettings
                        {
                            _vehicleDescriptionChoice = DescriptionChoiceType.SpecificModel,
                            _specificVehicle = SeriesIds.GenericCar,
                            _modifyParts = false,
                            _paintsChoice = PaintChoiceType.FirstDefault,
                        });
            }));
}
