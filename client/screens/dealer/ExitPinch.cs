using Zorvik.Inputs;

/// <summary>Detects a pinch that leaves the current view. The pinch must start while the camera is at its maximum distance.</summary>
internal struct ExitPinch
{
    /// <summary>Distance by which the fingers have to approach each other, as a fraction of the screen's width.</summary>
    private const float MinPinchDistance = 0.1f;

    private float _curPinchDeltaMagnitude;
    private bool _considerLeavingOnPinchOut;

    public readonly bool IsComplete => _curPinchDeltaMagnitude < -Screen.Width * MinPinchDistance;

    /// <param name="isFarthest">Whether the camera is at its maximum distance.</param>
    public void Follow(TouchDeviceInput.Pinch pinch, bool isFarthest)
    {
        if (pinch.phase == PinchPhase.Began)
        {
            _considerLeavingOnPinchOut = isFarthest;
            _curPinchDeltaMagnitude = 0f;
        }
        else if (pinch.phase == PinchPhase.Ended || !isFarthest)
            this = default;
        else if (_considerLeavingOnPinchOut)
            _curPinchDeltaMagnitude += pinch.deltaMagnitude;
    }
}
