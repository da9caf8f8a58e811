using RaceSettings;
using Zorvik.Common.Player;

namespace Zorvik.Kivo.Player;

/// <summary>The series' settings. They belong to the device and never travel.</summary>
public sealed class KivoSettingsProfile : ISettingsProfile
{
    private const string StoredAssistancesMode = "AssistanceMode", StoredRacingLine = "ShowRacingLine";
    private const float StepsPerLevel = 4f;

    public override bool ShowRacingLine
    {
        get => !StoredPrefsHelper.TryGetInt(StoredRacingLine, out int isShown) || isShown != 0;
        set => StoredPrefsHelper.SetInt(StoredRacingLine, value ? 1 : 0);
    }

    /// <summary>Takes over what the player has chosen in the menus since.</summary>
    public void Clear()
    {
        AssistancesMode = StoredPrefsHelper.TryGetInt(StoredAssistancesMode, out int mode)
            ? (AssistancesProfile.Mode)mode : AssistancesProfile.Mode.Novice;
        List<AssistancesProfile>? levels =
            DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.AssistanceSettingsDescription?.AssistancesProfiles;
        if (levels is null || (int)AssistancesMode >= levels.Count) return;
        AssistancesProfile chosen = levels[(int)AssistancesMode];
        BrakingAssistance = chosen.BrakeAssistance / StepsPerLevel;
        SteeringAssistance = chosen.SteeringAssistance / StepsPerLevel;
        AntiSkiddingAssistance = chosen.AntiSkiddingAssistance / StepsPerLevel;
    }

    public override JSONNode SaveToJSON(Savegame.Savegame.Param? param) => new JSONClass();
    public override bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param) => true;
    public override JSONNode? ToJSONString(bool ignoreDirty) => null;
    public override bool SetFromJSON(JSONNode? profileJSON) => true;
}
