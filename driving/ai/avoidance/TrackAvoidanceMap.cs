using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>
/// A strip across the road, divided into equal cells from left to right. Each cell stores the attraction of the racing line and the repulsion by
/// other cars. Distances are in metres.
/// </summary>
public sealed partial class TrackAvoidanceMap
{
    private readonly int _mapResolution;
    private float[] _attractionMap;
    private float[] _repulsionMap;
    private bool[] _lateralObstacleMap;
    private TrackAvoidanceMapOpponentData[] _opponentsData = [];

    private Vector3 _leftPosition;
    private Vector3 _rightPosition;
    private Vector3 _rightDirection;
    private Vector3 _planeNormal;
    private float _trackWidth;

    /// <summary>The width from the left edge of the map to the racing line.</summary>
    private float _totalLeftWidth;
    private float _leftRoadSideWidth;
    private float _rightRoadSideWidth;

    // From the last placement of the map: the direction of the racing line, and the position of the driver's car.
    private Vector3 _previousUpdateItemForward;
    private Vector3 _previousMapBoundsUpdatePosition;

    // The cells that the driver's own car occupies.
    private int _vehicleBoundsStartIndex;
    private int _vehicleBoundsEndIndex;

    /// <summary>The width by which the map extends beyond the road on both sides.</summary>
    private float _additionalBorderWidth;
    private int _roadStartIndex;
    private int _roadEndIndex;

    /// <param name="maxSpeed">Ignored.</param>
    public TrackAvoidanceMap(int mapResolution, float maxSpeed)
    {
        _mapResolution = mapResolution;
        _attractionMap = new float[mapResolution];
        _repulsionMap = new float[mapResolution];
        _lateralObstacleMap = new bool[mapResolution];
    }

    public int MapResolution => _mapResolution;
    public float[] AttractionMap => _attractionMap;
    public float[] RepulsionMap => _repulsionMap;
    public TrackAvoidanceMapOpponentData[] OpponentsData => _opponentsData;

    public Vector3 LeftPosition => _leftPosition;
    public Vector3 RightPosition => _rightPosition;
    public Vector3 RightDirection => _rightDirection;

    /// <summary>The direction of the racing line at the map.</summary>
    public Vector3 PlaneNormal => _planeNormal;
    public Vector3 PlaneOrigin => (_leftPosition + _rightPosition) / 2f;
    public float TrackWidth => _trackWidth;
    public float TotalLeftWidth => _totalLeftWidth;
    public float LeftRoadSideWidth => _leftRoadSideWidth;
    public float RightRoadSideWidth => _rightRoadSideWidth;
    public float AdditionalBorderWidth => _additionalBorderWidth;
    public Vector3 PreviousUpdateItemForward => _previousUpdateItemForward;
    public Vector3 PreviousMapBoundsUpdatePosition => _previousMapBoundsUpdatePosition;
    public int VehicleBoundsStartIndex => _vehicleBoundsStartIndex;
    public int VehicleBoundsEndIndex => _vehicleBoundsEndIndex;

    /// <summary>The cell on the racing line.</summary>
    public int PreviousRacingLineCenterIndex { get; set; }

    public void Reset()
    {
        ResetMaps();
        _vehicleBoundsStartIndex = 0;
        _vehicleBoundsEndIndex = 0;
    }

    public void ResetMaps()
    {
        Array.Clear(_attractionMap);
        Array.Clear(_repulsionMap);
        Array.Clear(_lateralObstacleMap);
        Array.Clear(_opponentsData);
    }

    /// <summary>Releases all data. The map can't be used afterwards.</summary>
    public void Delete()
    {
        _attractionMap = _repulsionMap = [];
        _lateralObstacleMap = [];
        _opponentsData = [];
        _vehicleBounds = [];
    }

    /// <summary>Places the map across the road.</summary>
    /// <param name="position">The position of the driver's car.</param>
    public void ComputeBounds(RacingLineItem item, float lerpCoef, Vector3 position, float additionalBorderWidth)
    {
        _rightDirection = RacePathfinderHelper.GetRight(item, lerpCoef);
        _planeNormal = _previousUpdateItemForward = RacePathfinderHelper.GetForward(item, lerpCoef);
        _leftPosition = RacePathfinderHelper.GetExtremeLeftPosition(item, lerpCoef) - _rightDirection * additionalBorderWidth;
        _rightPosition = RacePathfinderHelper.GetExtremeRightPosition(item, lerpCoef) + _rightDirection * additionalBorderWidth;
        _trackWidth = RacePathfinderHelper.GetTotalWidth(item, lerpCoef) + 2f * additionalBorderWidth;
        _totalLeftWidth = RacePathfinderHelper.GetTotalLeftWidth(item, lerpCoef) + additionalBorderWidth;
        _leftRoadSideWidth = RacePathfinderHelper.GetLeftRoadSideWidth(item, lerpCoef);
        _rightRoadSideWidth = RacePathfinderHelper.GetRightRoadSideWidth(item, lerpCoef);
        _additionalBorderWidth = additionalBorderWidth;
        _previousMapBoundsUpdatePosition = position;
        _roadStartIndex = GetRoundedIndexOffsetFromDistance(additionalBorderWidth);
        _roadEndIndex = _mapResolution - 1 - _roadStartIndex;
    }

    public void UpdateVehicleBounds(Vector3 left, float projectedWidth, float cautionDistance)
    {
        Vector3 offset = left - _leftPosition;
        float start = Vector3.Dot(new Vector3(offset.X, 0f, offset.Z), _rightDirection);
        _vehicleBoundsStartIndex = GetIndexFromDistanceToLeft(start - cautionDistance);
        _vehicleBoundsEndIndex = GetIndexFromDistanceToLeft(start + projectedWidth + cautionDistance);
    }

    // Conversions between cells and metres. Positions outside the map belong to its first or last cell.

    /// <summary>Returns the width of a cell.</summary>
    public float GetDistanceRatio() => _trackWidth / _mapResolution;

    public float GetDistanceFromIndexOffset(int indexOffset) => indexOffset * GetDistanceRatio();

    public int GetRoundedIndexOffsetFromDistance(float distance) => Maths.RoundToInt(distance / GetDistanceRatio());

    public float GetDistanceFromLeftBorder(Vector3 position)
    {
        Vector3 onPlane = position - _planeNormal * Vector3.Dot(position - PlaneOrigin, _planeNormal);
        return Vector3.Dot(_rightDirection, onPlane - _leftPosition);
    }

    public int GetIndexFromDistanceToLeft(float distance) =>
        distance < 0f ? 0 : Math.Clamp(GetRoundedIndexOffsetFromDistance(distance), 0, _mapResolution - 1);

    public int GetIndexFromDistanceToRight(float distance) => GetIndexFromDistanceToLeft(_trackWidth - distance);

    public float GetDecimalIndexFromDistanceToLeft(float distance) =>
        distance < 0f ? 0f : Math.Clamp(distance / GetDistanceRatio(), 0f, _mapResolution - 1);

    public int GetRoundedIndexFromPosition(Vector3 position) => GetIndexFromDistanceToLeft(GetDistanceFromLeftBorder(position));

    /// <param name="width">To each side.</param>
    public void GetIndexRoadRange(Vector3 position, float width, out int leftIndex, out int rightIndex) =>
        GetRange(GetDistanceFromLeftBorder(position), width, out leftIndex, out rightIndex);

    public void GetIndexRoadRange(float racingLineDistance, float width, out int leftIndex, out int rightIndex) =>
        GetRange(_totalLeftWidth + racingLineDistance, width, out leftIndex, out rightIndex);

    private void GetRange(float fromLeft, float width, out int leftIndex, out int rightIndex)
    {
        leftIndex = GetIndexFromDistanceToLeft(fromLeft - width);
        rightIndex = GetIndexFromDistanceToLeft(fromLeft + width);
    }
}
