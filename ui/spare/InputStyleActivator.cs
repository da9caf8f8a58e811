/*
 * Shows the scene objects of one configuration and hides those of the others, depending on the
 * input style of the main device. InputStyleActivator chooses once on its first frame and again at
 * each change of the main device. InputStyleActivatorConfig asks its InputStyleGroup assets
 * whether it fits, and switches its objects on or off.
 */
using Zorvik.Inputs;

/// <summary>The input styles for which a UI element is displayed. An empty list marks the default element.</summary>
public sealed class InputStyleGroup : DataAsset
{
    [Authored]
    internal List<InputStyle> _inputStyleList = [];

    public bool IsEmpty() => _inputStyleList.Count == 0;

    public bool Contain(InputStyle inputStyle) => _inputStyleList.Contains(inputStyle);

    public override string ToString() => Name;

    public string GetInputStyleStringList() => IsEmpty() ? "Default" : string.Join(" - ", _inputStyleList);
}

[Storable]
public sealed class InputStyleActivatorConfig
{
    [Authored]
    internal List<InputStyleGroup> _inputStyleGroupList = [];

    [Authored]
    internal List<SceneObject> _sceneObjectList = [];

    public bool IsCorrectInputStyle(InputStyle inputStyle) => _inputStyleGroupList.Exists(group => group.Contain(inputStyle));

    /// <summary>
    /// Also true without groups, since TrueForAll accepts an empty list; one group with a style is
    /// enough to make it false.
    /// </summary>
    public bool IsDefault() => _inputStyleGroupList.TrueForAll(static group => group.IsEmpty());

    public void EnableSceneObject(bool enable)
    {
        foreach (SceneObject sceneObject in _sceneObjectList)
            if (sceneObject != null)
                sceneObject.SetActive(enable);
    }
}

/// <summary>Displays the elements for the current device.</summary>
public sealed class InputStyleActivator : Component
{
    [Authored]
    internal List<InputStyleActivatorConfig> _configList = [];

    protected override void OnFirstFrame()
    {
        Choose(InputManager.MainDevice, InputManager.MainDevice);
        InputManager.OnMainDeviceChanged += Choose;
    }

    protected override void OnDestroy() => InputManager.OnMainDeviceChanged -= Choose;

    private void Choose(InputDevice oldDevice, InputDevice newDevice)
    {
        InputStyleActivatorConfig? chosen = InputManager.UsesMainDevice()
            ? _configList.Find(config => config.IsCorrectInputStyle(newDevice.InputStyle))
            : null;
        // Falls back to the first default configuration if the main device isn't used or no style
        // fits. If there is none either, chosen stays null and the loop hides all listed objects.
        chosen ??= _configList.Find(static config => config.IsDefault());
        foreach (InputStyleActivatorConfig config in _configList)
            config.EnableSceneObject(ReferenceEquals(config, chosen));
    }
}
