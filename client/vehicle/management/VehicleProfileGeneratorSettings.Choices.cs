using QuorProfile;
using Vehicle;

public sealed partial class VehicleProfileGeneratorSettings
{
    /// <summary>Returns a random model that matches the settings. If none matches, returns the first allowed model of the catalog.</summary>
    private ModelDescription? ChooseModel(Catalog catalog)
    {
        List<ModelDescription> models = [.. FindCandidates(catalog)];
        bool isAnyAllowed = _includePremium || _vehicleDescriptionChoice == DescriptionChoiceType.SpecificModel;
        if (!isAnyAllowed)
            models.RemoveAll(static model => model.IsPremium);
        return models.Count > 0
            ? VehicleUtils.PickRandom(models)
            : catalog.Models.FirstOrDefault(model => _includePremium || !model.IsPremium);
    }

    private IEnumerable<ModelDescription> FindCandidates(Catalog catalog)
    {
        switch (_vehicleDescriptionChoice)
        {
            case DescriptionChoiceType.All:
                return catalog.Models;
            case DescriptionChoiceType.Class:
                return catalog.FindAllModelDescriptionsForGivenClass(_vehicleClass);
            case DescriptionChoiceType.Manufacturer:
                return catalog.Models.Where(model => model.GameplayDescription.ConstructorUID == _vehicleManufacturer);
            case DescriptionChoiceType.SpecificDescription when catalog.ContainsDescriptionId(_specificVehicle):
                return catalog.FindDescription(_specificVehicle)!.ModelDescriptions;
            case DescriptionChoiceType.SpecificModel when catalog.FindModelDescription(_specificVehicle) is { } model:
                return [model];
            case DescriptionChoiceType.SpecificDescription:
                Report($"specific vehicle but there is no description of UID {_specificVehicle}");
                return [];
            case DescriptionChoiceType.SpecificModel:
                Report($"specific model but there is no model corresponding to that UID {_specificVehicle}");
                return [];
            default:
                return [];
        }

        static void Report(string what) =>
            Logger.LogError(nameof(VehicleProfileGeneratorSettings), $"GenerateProfile is being called with {what} in the catalog.");
    }

    private int ChoosePart(int partTypeUID, int partCount) =>
        _specificParts.Find(part => part.PartType == partTypeUID) is { } own
            ? SharedRandom.Range(own.PartLevelMin, own.PartLevelMax + 1)
            : VehicleUtils.GetPartIndex(partCount, SharedRandom.Range(_defaultVehicleMinPower, _defaultVehicleMaxPower));

    private void ModifyPaints(QuorVehicleProfile profile, ModelDescription model)
    {
        switch (_paintsChoice)
        {
            case PaintChoiceType.LeaveDefault or PaintChoiceType.FirstDefault:
                break;
            case PaintChoiceType.Random:
                List<PaintDescription> paints = [];
                foreach (PaintTarget target in Enum.GetValues<PaintTarget>())
                {
                    model.RetrieveInstallablePaints(target, paints);
                    if (paints.Count > 1)
                        profile.SetPaintUniqueID(target, VehicleUtils.PickRandom(paints).UniqueID);
                }
                break;
            case PaintChoiceType.Specific:
                foreach (PaintProfileGenerator paint in _specificPaints)
                    paint.TryModifyPaint(profile, model);
                break;
            default:
                throw new NotImplementedException($"Unknown paint choice {_paintsChoice}");
        }
    }
}
