/// <summary>A page of a carousel.</summary>
public sealed class Scroll3DItem
{
    private readonly Scroll3D _scroll3D;
    private readonly float _startX;
    private readonly float _centerX;
    private readonly float _turnCoef;
    private readonly float _transCoef;
    private float _XOffset;
    private bool _enabled = true;

    public Scroll3DItem(Scroll3D scroll3D, UiRect page, float centerX)
    {
        _scroll3D = scroll3D;
        Page = page;
        _centerX = centerX;
        _startX = page.LocalPosition.X;
        _turnCoef = scroll3D.FinalAngleY / scroll3D.TurnDist;
        _transCoef = MathF.Tan(scroll3D.FinalAngleY * Maths.ToRadians);
        Place(0f);
    }

    public UiRect Page { get; }
    public float CenterX => _centerX;

    public void Enable(bool enable)
    {
        _enabled = enable;
        Page.SceneObject.SetActive(enable);
    }

    /// <summary>Sets how far the page is moved along the row from its original position.</summary>
    public void SetOffset(float offset) => _XOffset = offset;

    /// <summary>Positions and rotates the page, depending on its distance from the centre.</summary>
    /// <param name="rowOffset">Offset of the whole row.</param>
    internal void Place(float rowOffset)
    {
        if (!_enabled)
            return;
        float x = _scroll3D.SlowAtEdges(_startX + _XOffset + rowOffset);
        float away = x - _centerX;
        float turned = Maths.Clamp(away, -_scroll3D.TurnDist, _scroll3D.TurnDist);
        Page.LocalEulerAngles = new Vector3(_scroll3D.AngleX, turned * _turnCoef, 0f);
        Page.LocalPosition = new Vector3(
            x,
            Page.LocalPosition.Y,
            _scroll3D.StartZ + _scroll3D.ZDir * MathF.Abs(away - turned) * _transCoef
        );
    }
}
