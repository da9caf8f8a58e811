// Only one audio listener is active: the listener of one camera stack (`CameraManagerFrame`), or the default listener.
public sealed partial class CameraManager
{
    private SoundListener? _defaultAudioListener;
    private CameraManagerFrame? _audioFrame;
    private bool _isUsingNoStackedCameraDefaultListener;

    private void GiveAudioToFrame(CameraManagerFrame? frame)
    {
        if (frame is { HasAudio: true } && !_isUsingNoStackedCameraDefaultListener)
            return;
        if (_defaultAudioListener is { Enabled: true })
            _defaultAudioListener.Enabled = false;
        // The previous holder is silenced before the field moves on. If it is the same frame, its
        // HasAudio is now false and the branch below turns it on again.
        if (_audioFrame is { HasAudio: true })
            _audioFrame.SetAudioListening(false);
        _audioFrame = frame;
        if (frame is not null && (frame.TopCamera is not null || !_useDefaultListenerWhenNoStackedCameras))
        {
            if (!frame.HasAudio)
                frame.SetAudioListening(true);
        }
        else if (_defaultAudioListener is null)
        {
            // Created on first need and kept. Later calls only switch it on and off.
            _defaultAudioListener = SceneObject.AddComponent<SoundListener>();
            _isUsingNoStackedCameraDefaultListener = frame is not null;
        }
        else
            _defaultAudioListener.Enabled = true;
    }

    /// <summary>
    /// The main frame wins while it has a camera, then any other frame with one. The result is null
    /// when all stacks are empty, and GiveAudioToFrame(null) then falls back to the default
    /// listener.
    /// </summary>
    private CameraManagerFrame? SelectAudioFrame() =>
        MainFrame is { TopCamera: not null } main ? main : _cameraFrames.Values.FirstOrDefault(static frame => frame.TopCamera is not null);
}
