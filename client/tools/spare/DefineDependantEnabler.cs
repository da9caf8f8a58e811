using Zorvik.Defines;

namespace Zorvik.Common.Tools;

/// <summary>Activates or deactivates its object, depending on a define of the build.</summary>
public sealed class DefineDependantEnabler : Component
{
    [Authored]
    internal string _targetDefine = "";

    /// <summary>Whether the define has to be set.</summary>
    [Authored]
    internal bool _state = true;

    protected override void OnEnable() =>
        SceneObject.SetActive(DefineProfilesDatabase.GetPlatformProfile(Platform.Unknown).Contains(_targetDefine) == _state);
}
