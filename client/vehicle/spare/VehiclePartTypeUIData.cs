namespace Vehicle;

/// <summary>Icons of all part types.</summary>
public sealed class VehiclePartTypeUIData : DataAsset
{
    [Authored]
    internal List<PartTypeUIData> _datas = [];

    public List<PartTypeUIData> Datas => _datas;

    public PartTypeUIData? FindPartTypeData(PartType partType) => _datas.Find(data => data.TypeUID == partType.UniqueID);
}
