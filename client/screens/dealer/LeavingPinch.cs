using Zorvik.Inputs;

/// <summary>Two fingers that go on coming together while the camera can't go any farther away: the player wants to leave.</summary>
internal struct LeavingPinch
{
    /// <summary>Of the screen's width.</summary>
    private const float NeededWay = 0.1f;

    private float _curPinchDeltaMagnitude;
    private bool _pinchStarted, _considerLeavingOnPinchOut;

    public readonly bool WantsToLeave => _curPinchDeltaMagnitude < -Screen.Width * NeededWay;

    /// <param name="isFarthest">The camera is as far away as it goes.</param>
    public void Follow(TouchDeviceInput.Pinch pinch, bool isFarthest)
    {
        if (pinch.phase == PinchPhase.Began) (_pinchStarted, _considerLeavingOnPinchOut, _curPinchDeltaMagnitude) = (true, isFarthest, 0f);
        else if (!_pinchStarted) return;
        else if (pinch.phase == PinchPhase.Ended || (_considerLeavingOnPinchOut && !isFarthest)) (_pinchStarted, _considerLeavingOnPinchOut, _curPinchDeltaMagnitude) = (pinch.phase != PinchPhase.Ended, false, 0f);
        else if (_considerLeavingOnPinchOut) _curPinchDeltaMagnitude += pinch.deltaMagnitude;
    }
}
