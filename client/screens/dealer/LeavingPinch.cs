using Zorvik.Inputs;

/// <summary>Two fingers that go on coming together while the camera can't go any farther away: the player wants to leave.</summary>
internal struct LeavingPinch
{
    /// <summary>Share of the screen's width by which the fingers have to come together.</summary>
    private const float NeededWay = 0.1f;

    private float _curPinchDeltaMagnitude;
    private bool _considerLeavingOnPinchOut;

    public readonly bool WantsToLeave => _curPinchDeltaMagnitude < -Screen.Width * NeededWay;

    /// <param name="isFarthest">The camera is as far away as it goes.</param>
    public void Follow(TouchDeviceInput.Pinch pinch, bool isFarthest)
    {
        if (pinch.phase == PinchPhase.Began) (_considerLeavingOnPinchOut, _curPinchDeltaMagnitude) = (isFarthest, 0f);
        else if (pinch.phase == PinchPhase.Ended || !isFarthest) this = default;
        else if (_considerLeavingOnPinchOut) _curPinchDeltaMagnitude += pinch.deltaMagnitude;
    }
}
