using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Customization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>A driver's car and its look. Events may lend the driver another car for a while.</summary>
public sealed class KivoPlayerCar
{
    private const int None = 0;

    private int _modelDescriptionUID;
    private int _overriddenModelDescriptionUID;
    private KivoPlayerVehicleCustomization _currentCustomization = new();
    private Listeners<Action<int>> _modelDescriptionUIDChanged;
    private Listeners<Action<KivoPlayerVehicleCustomization>> _currentCustomizationChanged;

    /// <param name="randomVehicle">Whether to use the generic team's car with a random livery.</param>
    public KivoPlayerCar(bool randomVehicle = false)
    {
        if (!randomVehicle)
            return;
        if (DatabaseManager.TryGetInstance is not { } database)
        {
            Logger.LogError(nameof(KivoPlayerCar), "No database manager found.");
            return;
        }
        _modelDescriptionUID = database
            .GetCatalog<KivoDataCatalog>()
            ?.GetGenericCarModelDescriptionUID(KivoPlayerInfoManager.GetSeasonYear())
            ?? None;
        _currentCustomization = KivoPlayerVehicleCustomization.GenerateRandomCustomization();
    }

    public event Action<int> ModelDescriptionUIDChanged
    {
        add => _modelDescriptionUIDChanged.Add(value);
        remove => _modelDescriptionUIDChanged.Remove(value);
    }

    public event Action<KivoPlayerVehicleCustomization> CurrentCustomizationChanged
    {
        add => _currentCustomizationChanged.Add(value);
        remove => _currentCustomizationChanged.Remove(value);
    }

    /// <summary>The lent car, or the driver's own car if none is lent. The setter always changes the driver's own car.</summary>
    public int ModelDescriptionUID
    {
        get => _overriddenModelDescriptionUID != None ? _overriddenModelDescriptionUID : _modelDescriptionUID;
        set
        {
            if (value == _modelDescriptionUID)
                return;
            _modelDescriptionUID = value;
            _modelDescriptionUIDChanged.Alive?.Invoke(value);
        }
    }

    public KivoPlayerVehicleCustomization CurrentCustomization
    {
        get => _currentCustomization;
        set
        {
            if (ReferenceEquals(value, _currentCustomization))
                return;
            _currentCustomization = value;
            _currentCustomizationChanged.Alive?.Invoke(value);
        }
    }

    public void OverrideCarModelDescriptionUID(int modelDescUID)
    {
        _overriddenModelDescriptionUID = modelDescUID;
        _modelDescriptionUIDChanged.Alive?.Invoke(modelDescUID);
    }

    public void CancelOverriddenCar()
    {
        if (_overriddenModelDescriptionUID == None)
            return;
        _overriddenModelDescriptionUID = None;
        _modelDescriptionUIDChanged.Alive?.Invoke(_modelDescriptionUID);
    }

    /// <summary>Resets the driver's own car. A lent car is kept.</summary>
    public void Clear()
    {
        _modelDescriptionUID = None;
        _currentCustomization.Clear();
    }

    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.Vehicle.Value] is not { } car)
        {
            Logger.LogError(nameof(KivoPlayerCar), "An error happend while trying to retrieve player car JSON.");
            return false;
        }
        _currentCustomization = new KivoPlayerVehicleCustomization();
        if (
            car[Keys.Vehicle.ModelDescUID.Value] is not { } model
            || !_currentCustomization.SetFromJSON(car[Keys.Vehicle.CurrentCustomization.Value])
        )
        {
            Logger.LogError(nameof(KivoPlayerCar), "An error happend while trying to retrieve a data from the player car.");
            return false;
        }
        _modelDescriptionUID = model.AsInt;
        return true;
    }

    /// <summary>Returns whether this game has the car. Newer games may have others.</summary>
    internal bool IsKnown()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is not { } cars)
        {
            Logger.LogWarning(nameof(KivoPlayerCar), "No vehicle catalog found.");
            return true;
        }
        if (cars.ContainsModelDescriptionId(_modelDescriptionUID))
            return true;
        Logger.LogWarning(nameof(KivoPlayerCar), $"Model description UID ({_modelDescriptionUID}) is not valid.");
        return false;
    }

    /// <summary>Gets a random car of the game. Returns false if there are no cars.</summary>
    public static bool TryGetRandomModelUID(out int modelUID)
    {
        int[] models = [.. DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.Models.Select(static model => model.UniqueID) ?? []];
        if (models.Length == 0)
            Logger.LogError(nameof(KivoPlayerCar), "No vehicles catalog found.");
        modelUID = models.Length == 0 ? -1 : models[SharedRandom.Range(0, models.Length)];
        return models.Length > 0;
    }
}
