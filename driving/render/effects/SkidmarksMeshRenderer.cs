/*
 * Builds and fades one ribbon mesh in fixed-size arrays, with two vertices per point and two
 * triangles between neighbouring points. BeginMark lays the first points, _UpdateFx then moves the
 * head with the tyre, drops expired points and uploads the mesh, and EndMark stops the growth
 * while the rest fades. Live points run from _first up to _count; dropped points keep their slots
 * until _ClearMark empties the strip for reuse.
 */
using Zorvik.Graphics;

namespace Skidmarks;

/// <summary>One strip of a tyre's skid mark. The last point follows the tyre.</summary>
public sealed class SkidmarksMeshRenderer
{
    /// <summary>
    /// The field way is the distance travelled along the strip up to this point, which sets the
    /// texture coordinate. The rotation looks along the travel, with the surface normal as up.
    /// </summary>
    private record struct Point(float timeCreated, float alpha, Vector3 position, Quaternion rotation, float way);

    private readonly SkidmarksRenderer _owner;
    private readonly Mesh _mesh;
    private readonly MeshRenderer _renderer;
    private readonly Point[] _skidmarksPoints;
    private readonly Vector3[] _vertices;
    private readonly Vector3[] _normals;
    private readonly Vector2[] _uvs;
    private readonly Color[] _meshColors;
    private readonly int[] _triangles;
    private readonly float _skidURatio;

    // The index of the oldest point that hasn't faded, and the number of all points.
    private int _first;
    private int _count;

    /// <summary>
    /// Set when indices change, so that RebuildRender uploads the triangles only then; vertices and
    /// colours go up at each rebuild.
    /// </summary>
    private bool _refreshTriangles;
    private bool _marking;

    internal SkidmarksMeshRenderer(SkidmarksRenderer owner)
    {
        _owner = owner;
        int points = owner.MaxPointsPerMesh;
        _skidmarksPoints = new Point[points];
        _vertices = new Vector3[2 * points];
        _normals = new Vector3[2 * points];
        _uvs = new Vector2[2 * points];
        _meshColors = new Color[2 * points];
        // Six indices for each gap between neighbours: 50 points give 100 vertices, 49 gaps and
        // 294 indices.
        _triangles = new int[6 * (points - 1)];
        _mesh = new Mesh("Skid marks");
        _mesh.MarkDynamic();
        var holder = new SceneObject($"{owner.Name}_Renderer", typeof(MeshFilter), typeof(MeshRenderer))
        {
            Layer = SceneLayers.IgnoreReflection,
        };
        holder.Transform.SetParent(owner.Transform, keepWorldPlace: false);
        holder.GetComponent<MeshFilter>()!.SharedMesh = _mesh;
        _renderer = holder.GetComponent<MeshRenderer>()!;
        _renderer.SharedMaterial = owner.Material;
        _renderer.Enabled = false;
        // Without a main texture the ratio stays 0, and so does the coordinate along the strip.
        if (owner.Material?.MainTexture is { Height: > 0 } texture)
            _skidURatio = owner.MarksWidth * (texture.Width / texture.Height);
    }

    /// <summary>Whether the strip is still growing.</summary>
    public bool Marking => _marking;

    /// <summary>
    /// Expects an empty strip, as _IsAvailable reports, because points are appended and would
    /// otherwise be joined to the earlier mark.
    /// </summary>
    internal void BeginMark(Vector3 position, Vector3 direction, Vector3 normal)
    {
        if (_marking)
            return;
        _marking = true;
        Point start = Make(position, direction, normal, Quaternion.Identity, way: 0f);
        // Inserted twice on purpose: the first stays where the mark starts, the second is the head
        // that Follow overwrites.
        InsertMostRecentPoint(start);
        InsertMostRecentPoint(start);
        _renderer.Enabled = true;
    }

    internal void EndMark() => _marking = false;

    internal bool _IsAvailable() => _count == 0;

    /// <summary>
    /// Counts dropped points too, since cropping advances _first but never lowers _count.
    /// </summary>
    internal bool _IsMeshFull() => _count == _skidmarksPoints.Length;

    internal void _UpdateFx()
    {
        bool hasChanged = _marking;
        // Keeps at least two points, the fixed one and the head that Follow needs. With 5 points,
        // _first can reach 3 at most.
        while (_count - _first > 2 && Clock.GameTime - _skidmarksPoints[_first].timeCreated > _owner.MarksLifeTime)
        {
            CropOldestPoint();
            hasChanged = true;
        }
        if (_marking)
            Follow();
        else if (_count - _first < 3)
        {
            _ClearMark();
            return;
        }
        // The points are in world space, regardless of the parent.
        _renderer.Transform.SetPositionAndRotation(Vector3.Zero, Quaternion.Identity);
        // A finished strip needs no upload until its oldest point starts to fade. With a lifetime
        // of 10 seconds and a fade-out ratio of 0.25, that is after 7.5 seconds.
        if (hasChanged || GetAgeRatio(_skidmarksPoints[_first]) > 1f - _owner.MarksFadeoutRatio)
            RebuildRender();
    }

    internal void _ClearMark()
    {
        _marking = false;
        _first = 0;
        _count = 0;
        // Zeroed indices form triangles without area, so the old mark can't reappear when the
        // strip is used again.
        Array.Clear(_triangles);
        _refreshTriangles = true;
        if (_renderer != null)
            _renderer.Enabled = false;
    }

    internal void Delete()
    {
        if (_renderer != null)
            EngineObject.Destroy(_renderer.SceneObject);
        EngineObject.Destroy(_mesh);
    }

    private float GetAgeRatio(in Point point) => (Clock.GameTime - point.timeCreated) / _owner.MarksLifeTime;

    private Point Make(Vector3 position, Vector3 direction, Vector3 normal, Quaternion former, float way)
    {
        // Directions of 0.1 or shorter are too small to give a reliable heading, as just after a
        // point was laid, so the former heading is kept.
        Vector3 forward = direction.SquareLength > 0.01f ? direction : former * Vector3.Forward;
        return new Point(Clock.GameTime, _owner.CurrentAlpha, position, Quaternion.LookRotation(forward, normal), way);
    }

    /// <summary>Moves the last point with the tyre. Adds a new point when the mark bends or becomes long.</summary>
    private void Follow()
    {
        ref Point laid = ref _skidmarksPoints[_count - 2];
        Vector3 position = _owner.Transform.Position;
        Vector3 way = position - laid.position;
        // Rebuilt at each update with the current time and opacity, so the head doesn't age while
        // the tyre is marking.
        Point head = _skidmarksPoints[_count - 1] = Make(position, way, _owner.Transform.Up, laid.rotation, laid.way + way.Length);
        UpdatePointRendering(_count - 1);
        float least = _owner.MinDistanceBetweenPoints;
        float most = _owner.MaxDistanceBetweenPoints;
        if (way.SquareLength <= least * least)
            return;
        // Between the two distances, only a bend adds a point. With limits of 0.2 and 1 and a
        // deviation of 5 degrees, a gap of 0.5 adds none when straight but one after turning 8
        // degrees.
        if (way.SquareLength <= most * most && Quaternion.Angle(laid.rotation, head.rotation) <= _owner.MaxDeviationBetweenPoints)
            return;
        // The current head becomes fixed and its copy the new head. In a full strip, the head just
        // keeps stretching.
        if (!_IsMeshFull())
            InsertMostRecentPoint(head);
    }

    private void InsertMostRecentPoint(in Point point)
    {
        int slot = _count++;
        _skidmarksPoints[slot] = point;
        UpdatePointRendering(slot);
        if (slot == 0)
            return;
        int left = 2 * slot;
        // Joins this point to the one before. Slot 1 gives 0, 1, 2 and 3, 2, 1, stored from index
        // 0; slot 3 gives 4, 5, 6 and 7, 6, 5, stored from index 12.
        ReadOnlySpan<int> piece = [left - 2, left - 1, left, left + 1, left, left - 1];
        piece.CopyTo(_triangles.AsSpan(6 * (slot - 1)));
        _refreshTriangles = true;
    }

    private void CropOldestPoint()
    {
        // Blanks the gap after the oldest point, then advances _first. Nothing is shifted, so the
        // other indices stay valid.
        _triangles.AsSpan(6 * _first++, 6).Clear();
        _refreshTriangles = true;
    }

    private void UpdatePointRendering(int slot)
    {
        ref Point point = ref _skidmarksPoints[slot];
        Vector3 aside = point.rotation * new Vector3(_owner.MarksWidth * 0.5f, 0f, 0f);
        _vertices[2 * slot] = point.position + aside;
        _vertices[2 * slot + 1] = point.position - aside;
        _normals[2 * slot] = _normals[2 * slot + 1] = point.rotation * Vector3.Up;
        float along = point.way * _skidURatio;
        _uvs[2 * slot] = new Vector2(along, 0f);
        _uvs[2 * slot + 1] = new Vector2(along, 1f);
    }

    private void RebuildRender()
    {
        float fading = _owner.MarksFadeoutRatio;
        for (int slot = _first; slot < _count; slot++)
        {
            ref Point point = ref _skidmarksPoints[slot];
            // Runs from 0 to 1 over the last part of the lifetime: at an age ratio of 0.875 with a
            // fade-out of 0.25, it is 0.5. A fade-out of 0 would divide by zero, so points then
            // keep their opacity until cropped.
            float gone = fading > 0f ? Maths.Clamp01((GetAgeRatio(point) - 1f + fading) / fading) : 0f;
            _meshColors[2 * slot] = _meshColors[2 * slot + 1] = Color.Lerp(Color.White.WithAlpha(point.alpha), Color.Clear, gone);
        }
        // Unused vertices must not enlarge the bounds.
        _vertices.AsSpan(2 * _count).Fill(_vertices[2 * _count - 1]);
        _mesh.SetVertices(_vertices);
        _mesh.SetNormals(_normals);
        _mesh.SetColors(_meshColors);
        _mesh.SetUv(0, _uvs);
        if (_refreshTriangles)
            _mesh.SetTriangles(_triangles, updateBounds: false);
        _refreshTriangles = false;
        _mesh.RecalculateBounds();
    }
}
