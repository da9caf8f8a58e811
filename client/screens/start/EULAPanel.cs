using System.Collections;
using Zorvik.Core;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;

/// <summary>Shows the terms of use, once.</summary>
public sealed class EULAPanel : Component
{
    [Authored] internal SceneObject _loader = null!;
    [Authored] internal SceneObject _panel = null!;
    [Authored] internal Camera _cameraRender = null!;
    [Authored] internal Label _text = null!;
    [Authored] internal LocalizedString _eulaText1 = new();
    [Authored] internal LocalizedString _eulaText2 = new();

    private LocalizedString[] Halves => [_eulaText1, _eulaText2];

    /// <summary>Whatever is stored counts.</summary>
    public static bool IsAccepted => Preferences.Has(KivoConstants.EULA_ACCEPTED_KEY);

    /// <summary>Bound to the button. Who has accepted before passes through.</summary>
    public void AcceptTermAndConditions()
    {
        HidePanel();
        RoutineManager.Start(DestroyCamera());
        Preferences.SetInt(KivoConstants.EULA_ACCEPTED_KEY, 1);
        Preferences.Save();
        GameManager.Instance.PopCurrentGameMode();
    }

    protected override void OnFirstFrame()
    {
        _cameraRender.Enabled = true;
        HidePanel();
        Initialize();
    }

    protected override void OnDestroy()
    {
        foreach (LocalizedString half in Halves) half.TextLoadedEvent -= ShowText;
    }

    private void Initialize()
    {
        if (IsAccepted)
        {
            AcceptTermAndConditions();
            return;
        }
        _panel.SetActive(true);
        _loader.SetActive(false);
        foreach (LocalizedString half in Halves) half.TextLoadedEvent += ShowText;
        ShowText("", "");
    }

    private void ShowText(string identifier, string text) => _text.Text = $"{_eulaText1.Text}\n\n{_eulaText2.Text}";

    private void HidePanel()
    {
        _panel.SetActive(false);
        _loader.SetActive(true);
    }

    private IEnumerator DestroyCamera()
    {
        yield return null;
        if (_cameraRender != null) Destroy(_cameraRender.SceneObject);
    }
}
