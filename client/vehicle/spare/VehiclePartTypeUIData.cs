namespace Vehicle;

/// <summary>The icons of all kinds of parts.</summary>
public sealed class VehiclePartTypeUIData : DataAsset
{
    [Authored] internal List<PartTypeUIData> _datas = [];

    public List<PartTypeUIData> Datas => _datas;

    public PartTypeUIData? FindPartTypeData(PartType partType) => _datas.Find(data => data.TypeUID == partType.UniqueID);
}
