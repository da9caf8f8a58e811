using Zorvik.Graphics;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Blurs the background of some pages on high graphics quality.</summary>
public sealed class GarageBlur : Component
{
    /// <summary>Whether to blur, indexed by page.</summary>
    [Authored]
    internal List<bool> _pageBlurSettings = [];

    [Authored]
    internal MainMenuNavigator _navigator = null!;

    [Authored]
    internal SceneObject _blur = null!;

    protected override void OnEnable()
    {
        if (GraphicsQualityManager.TryGetInstance is { CurrentGraphicsQualityMode: >= GraphicsQualityMode.High })
            _navigator.ChangeFocusEvent += OnFocusChanged;
        else
            _blur.SetActive(false);
    }

    protected override void OnDisable()
    {
        if (_navigator != null)
            _navigator.ChangeFocusEvent -= OnFocusChanged;
    }

    private void OnFocusChanged(MainMenuNavigatorButton? button)
    {
        if (button != null)
            OnPageChanged(button.Page);
    }

    private void OnPageChanged(MainMenuPage page) => _blur.SetActive(_pageBlurSettings[(int)page]);
}
