using Zorvik.Defines;

namespace Zorvik.Common.Tools;

/// <summary>Its object is there only in builds with a switch, or only in those without it.</summary>
public sealed class DefineDependantEnabler : Component
{
    [Authored] internal string _targetDefine = "";

    /// <summary>The switch has to be on.</summary>
    [Authored] internal bool _state = true;

    protected override void OnEnable() =>
        SceneObject.SetActive(DefineProfilesDatabase.GetPlatformProfile(Platform.Unknown).Contains(_targetDefine) == _state);
}
