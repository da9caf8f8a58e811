using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Who a car is: its name, its maker, how fast it is, and which cameras film it. The largest number stands for none.</summary>
public sealed class GameplayDescription : StoredRecord
{
    [DtdSerializeField] internal int _uniqueID;
    [DtdSerializeField] internal string _name = "Unamed";
    [DtdSerializeField] internal int _constructorUID = int.MaxValue;
    [DtdSerializeField] internal SubClass _subClass = SubClass.A1;
    [DtdSerializeField] internal int _racingCameraSettingsUID = int.MaxValue;
    [DtdSerializeField] internal int _dualSplitCameraSettingsUID = int.MaxValue;

    public int UniqueID => _uniqueID;
    public string Name { get => _name; set => _name = value; }
    public int ConstructorUID { get => _constructorUID; set => _constructorUID = value; }
    public SubClass SubClass { get => _subClass; set => _subClass = value; }
    public Class Class => Catalog.ClassesBySubClass[_subClass];
    public int RacingCameraSettingsUID { get => _racingCameraSettingsUID; set => _racingCameraSettingsUID = value; }

    /// <summary>When two players share the screen.</summary>
    public int DualSplitCameraSettingsUID { get => _dualSplitCameraSettingsUID; set => _dualSplitCameraSettingsUID = value; }
}
