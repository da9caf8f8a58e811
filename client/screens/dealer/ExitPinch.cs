using Zorvik.Inputs;

/// <summary>Two fingers that go on coming together while the camera can't go any farther away: the player wants to leave.</summary>
internal struct ExitPinch
{
    /// <summary>Share of the screen's width by which the fingers have to come together.</summary>
    private const float MinPinchDistance = 0.1f;

    private float _curPinchDeltaMagnitude;
    private bool _considerLeavingOnPinchOut;

    public readonly bool IsComplete => _curPinchDeltaMagnitude < -Screen.Width * MinPinchDistance;

    /// <param name="isFarthest">The camera is as far away as it goes.</param>
    public void Follow(TouchDeviceInput.Pinch pinch, bool isFarthest)
    {
        if (pinch.phase == PinchPhase.Began) (_considerLeavingOnPinchOut, _curPinchDeltaMagnitude) = (isFarthest, 0f);
        else if (pinch.phase == PinchPhase.Ended || !isFarthest) this = default;
        else if (_considerLeavingOnPinchOut) _curPinchDeltaMagnitude += pinch.deltaMagnitude;
    }
}
