namespace Zorvik.UI;

/// <summary>Is there while its tab is on.</summary>
public sealed class TabPanel : Component
{
    // Bound to the tab.
    public void Show(bool isOn) => SceneObject.SetActive(isOn);
}
