using Zorvik.Common.Player;

namespace Zorvik.Kivo.Player;

/// <summary>The series' settings. They belong to the device and never travel.</summary>
public sealed class KivoSettingsProfile : ISettingsProfile
{
    public override JSONNode SaveToJSON(Savegame.Savegame.Param? param) => new JSONClass();
    public override bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param) => true;
    public override JSONNode? ToJSONString(bool ignoreDirty) => null;
    public override bool SetFromJSON(JSONNode? profileJSON) => true;
}
