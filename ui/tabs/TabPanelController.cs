/*
 * Opens the panel of one tab and closes the others, chosen by button or by the panel's scene
 * object. Both ways call Switch for an index, which sets button and panel together. The lists are
 * read in parallel, so each panel slot, even an empty one, needs a button.
 */
namespace Zorvik.UI;

/// <summary>Opens one of several panels. Each belongs to the tab with the same index.</summary>
public class TabPanelController : UiBehaviour
{
    [Authored]
    internal List<TabPanelButton> _buttonList = [];

    [Authored]
    internal List<UiRect?> _panelList = [];

    public List<TabPanelButton> ButtonList => _buttonList;
    public List<UiRect?> PanelList => _panelList;

    public virtual void NotifyEnabled(TabPanelButton button)
    {
        for (int i = 0; i < _panelList.Count; i++)
            Switch(i, ReferenceEquals(_buttonList[i], button));
    }

    public virtual void SelectPanel(SceneObject panel)
    {
        // A tab without a panel can't match, so its button keeps its state here, whereas
        // NotifyEnabled switches it too.
        for (int i = 0; i < _panelList.Count; i++)
            if (_panelList[i] != null)
                Switch(i, ReferenceEquals(_panelList[i]!.SceneObject, panel));
    }

    protected override void OnDestroy()
    {
        _buttonList.Clear();
        _panelList.Clear();
        base.OnDestroy();
    }

    private void Switch(int index, bool isOn)
    {
        if (isOn)
            _buttonList[index].TurnOn();
        else
            _buttonList[index].SetSelected(false);
        if (_panelList[index] != null)
            _panelList[index]!.SceneObject.SetActive(isOn);
    }
}
