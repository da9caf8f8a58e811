namespace Zorvik.UI;

// Appearance of the icon for each state of the championship. Validated means at least one star in each race, complete means all stars.
public partial class UIMapDaridIconChampionship
{
    public void SetValidated() => SetButtonNormal(validated: true);

    public void SetButtonNormal(bool validated)
    {
        _useCompleteFader = false;
        if (ChampInfos is not { } infos)
            return;
        if (validated && infos.AsChampSoloInfo() is { } solo)
            SetButtonNormalSprites(solo.SpriteValidated, solo.SpriteValidatedPressed);
        else
            SetButtonNormalSprites(infos.SpriteNormal, infos.SpritePressed);
        SetScale(1f);
        DisableSoloCompleteFader();
        DisablePreviewFader();
        ShowImage(isComplete: false);
    }

    public void SetButtonComplete()
    {
        if (ChampInfos is not { } infos)
            return;
        if (infos.AsChampSoloInfo() is { } solo)
            SetButtonCompleteSprites(solo.SpriteComplete, solo.SpriteCompletePressed);
        SetScale(_smallerScale);
        DisablePreviewFader();
        UseCompleteFader();
        ShowImage(isComplete: true);
    }

    public void SetButtonLocked()
    {
        if (ChampInfos is { } infos)
            SetButtonNormalSprites(infos.SpriteLocked, infos.SpriteLockedPressed);
        SetScale(_smallerScale);
        DisablePreviewFader();
        if (MapInfo is { IsVisibleOverClouds: true })
            DisableSoloCompleteFader();
        else
            UseCompleteFader();
        ShowImage(isComplete: false);
    }

    public void SetButtonNormalSprites(Sprite? normal, Sprite? pressed)
    {
        _imageButtonNormal.Sprite = normal;
        ChangeSpritePressed(ButtonNormal, pressed);
    }

    public void SetButtonCompleteSprites(Sprite? normal, Sprite? pressed)
    {
        _imageButtonComplete.Sprite = normal;
        ChangeSpritePressed(ButtonNormal, pressed);
    }

    public void SetButtonOutScreenSprites(Sprite? normal, Sprite? pressed)
    {
        if (ButtonOutScreen is not { } button)
            return;
        ChangeSpritePressed(button, pressed);
        if (button.Image is { } image)
            image.Sprite = normal;
    }

    public void ChangeSpritePressed(Button? button, Sprite? newSprite)
    {
        if (button is not null)
            button.Sprites = new StateSprites { Pressed = newSprite };
    }

    public void DisableSoloCompleteFader()
    {
        _useCompleteFader = false;
        StopFader(_soloCompleteFader.Alive);
    }

    public void DisablePreviewFader() => StopFader(_animPreview.Alive);

    // The icon of a championship under a cloud is only visible while the cloud is highlighted.

    public void AnimPreviewShow()
    {
        if (_animPreview.Alive is not { } preview)
            return;
        preview.SceneObject.SetActive(true);
        preview.ForceFadeOut();
        preview.FadeIn();
    }

    public void AnimPreviewHide()
    {
        if (_animPreview.Alive is not { } preview)
            return;
        preview.SceneObject.SetActive(true);
        preview.ForceFadeIn();
        preview.FadeOut();
    }

    private static void StopFader(CanvasGroupFader? fader)
    {
        if (fader is null)
            return;
        fader.ForceAlpha(1f);
        fader.SceneObject.SetActive(false);
    }

    private void UseCompleteFader()
    {
        if (_soloCompleteFader.Alive is not { } fader)
            return;
        _useCompleteFader = true;
        fader.SceneObject.SetActive(true);
        fader.ForceFadeOut();
    }

    private void SetScale(float scale)
    {
        if (ButtonNormal is { } button)
            button.Transform.LocalScale = new Vector3(scale, scale, scale);
    }

    private void ShowImage(bool isComplete)
    {
        _imageButtonNormal.Enabled = !isComplete;
        _imageButtonComplete.Enabled = isComplete;
        if (ButtonNormal is { } button)
            button.TargetGraphic = isComplete ? _imageButtonComplete : _imageButtonNormal;
    }
}
