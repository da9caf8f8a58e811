using QuorProfile;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Serialization;

public enum DescriptionChoiceType
{
    All = 0,
    Class = 1,
    Manufacturer = 2,
    SpecificDescription = 3,
    SpecificModel = 4,
}

public enum PaintChoiceType
{
    LeaveDefault = 0,
    FirstDefault = 1,
    Random = 2,
    Specific = 3,
}

/// <summary>Settings for a generated car: its model, the power of its parts, and its paints.</summary>
[Storable]
public sealed class VehicleProfileGeneratorSettings : StoredRecord
{
    [Authored]
    [DtdSerializeField]
    internal DescriptionChoiceType _vehicleDescriptionChoice;

    [Authored]
    [DtdSerializeField]
    internal Class _vehicleClass;

    [Authored]
    [DtdSerializeField]
    internal int _vehicleManufacturer = int.MaxValue;

    [Authored]
    [DtdSerializeField]
    internal int _specificVehicle = int.MaxValue;

    [Authored]
    [DtdSerializeField]
    internal bool _includePremium;

    [Authored]
    [DtdSerializeField]
    internal bool _modifyParts = true;

    [Authored]
    [DtdSerializeField]
    internal float _defaultVehicleMinPower;

    [Authored]
    [DtdSerializeField]
    internal float _defaultVehicleMaxPower;

    [Authored]
    [DtdSerializeField]
    internal List<PartProfileGenerator> _specificParts = [];

    [Authored]
    [DtdSerializeField]
    internal PaintChoiceType _paintsChoice;

    [Authored]
    [DtdSerializeField]
    internal List<PaintProfileGenerator> _specificPaints = [];

    public DescriptionChoiceType VehicleDescriptionChoice
    {
        get => _vehicleDescriptionChoice;
        set => _vehicleDescriptionChoice = value;
    }

    public Class VehicleClass
    {
        get => _vehicleClass;
        set => _vehicleClass = value;
    }

    /// <summary>ID of the car's manufacturer.</summary>
    public int VehicleManufacturer
    {
        get => _vehicleManufacturer;
        set => _vehicleManufacturer = value;
    }

    /// <summary>ID of a car or of a model, depending on <see cref="VehicleDescriptionChoice"/>.</summary>
    public int SpecificVehicle
    {
        get => _specificVehicle;
        set => _specificVehicle = value;
    }

    public bool IncludePremium
    {
        get => _includePremium;
        set => _includePremium = value;
    }

    /// <summary>Whether the car's parts are replaced. Otherwise, it keeps its original ones.</summary>
    public bool ModifyParts
    {
        get => _modifyParts;
        set => _modifyParts = value;
    }

    // Limits for the random power of the parts, from 0 (weakest) to 1 (strongest).
    public float DefaultVehicleMinPower
    {
        get => _defaultVehicleMinPower;
        set => _defaultVehicleMinPower = value;
    }

    public float DefaultVehicleMaxPower
    {
        get => _defaultVehicleMaxPower;
        set => _defaultVehicleMaxPower = value;
    }

    public List<PartProfileGenerator> SpecificParts
    {
        get => _specificParts;
        set => _specificParts = value;
    }

    public PaintChoiceType PaintChoice
    {
        get => _paintsChoice;
        set => _paintsChoice = value;
    }

    public List<PaintProfileGenerator> SpecificPaints => _specificPaints;

    /// <summary>Returns a new car of the player's current model, with its original parts. Ignores these settings.</summary>
    public QuorVehicleProfile? GenerateProfile()
    {
        if (FindCatalog() is not { } catalog)
            return null;
        if (KivoPlayerProfile.Current is { } player)
            return catalog.FindModelDescription(player.Car.ModelDescriptionUID)?.CreateDefaultProfile(randomPaint: false);
        Logger.LogError(nameof(VehicleProfileGeneratorSettings), "PlayerProfile cast failed.");
        return null;
    }

    /// <summary>Returns a random car that matches the settings. If no model matches, returns a car of another model.</summary>
    public QuorVehicleProfile? GenerateRandomProfile()
    {
        if (FindCatalog() is not { } catalog || ChooseModel(catalog) is not { } model)
            return null;
        QuorVehicleProfile profile = model.CreateDefaultProfile(randomPaint: _paintsChoice != PaintChoiceType.FirstDefault);
        if (_modifyParts)
            VehicleUtils.FitParts(profile, model, ChoosePart);
        ModifyPaints(profile, model);
        return profile;
    }

    private static Catalog? FindCatalog()
    {
        DatabaseManager? database = DatabaseManager.TryGetInstance;
        Catalog? catalog = database?.GetCatalog<Catalog>();
        if (catalog is null)
        {
            Logger.LogError(
                nameof(VehicleProfileGeneratorSettings),
                $"GenerateProfile is being called but there is no {(database is null ? "Database.DatabaseManager" : "Vehicle Catalog")}."
            );
        }
        return catalog;
    }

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
