using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Tutorial;

/// <summary>How the player wants to steer. What he chooses is stored; who has no choice isn't asked.</summary>
public sealed class Tuto_ChooseControls : TutorialCustomPanel
{
    [Authored] internal Button _tiltAScheme = null!, _tiltBScheme = null!, _buttonsScheme = null!, _steeringWheelScheme = null!;

    private Button[] Schemes => [_tiltAScheme, _tiltBScheme, _buttonsScheme, _steeringWheelScheme];

    public override void Show()
    {
        if (Schemes.Count(static scheme => scheme.SceneObject.ActiveSelf) > 1) base.Show();
        else ValidateAction();
    }

    protected override void OnFirstFrame()
    {
        Button[] schemes = Schemes;
        for (int i = 0; i < schemes.Length; i++)
        {
            int scheme = i;
            schemes[i].Clicked.AddListener(() => Choose(scheme));
        }
    }

    private void Choose(int scheme)
    {
        StoredPrefsHelper.SetInt(KivoConstants.CONTROLLER_CONFIG_KEY, scheme);
        ValidateAction();
    }
}
