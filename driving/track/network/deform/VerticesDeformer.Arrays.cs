namespace Zorvik.TrackNetwork;

public partial struct VerticesDeformer
{
    private enum Piece
    {
        Road,
        RoadTransition,
        ScaleRoadSide,
        Side,
    }

    /// <summary>How a piece is stretched sideways and tilted before it is placed on the curve.</summary>
    private struct Shear
    {
        // The scale of the width, and the sine and cosine of the road's bank angle.
        public float Stretch;
        public float Sin;
        public float Cos;

        public readonly Vector3 Turn(Vector3 way) => new(way.X * Stretch * Cos, way.Y + way.X * Stretch * Sin, way.Z);

        /// <summary>Transforms a normal, so that it stays perpendicular to the changed surface.</summary>
        public readonly Vector3 TransformNormal(Vector3 normal) => new(normal.X / Stretch - Sin * normal.Y, Cos * normal.Y, Cos * normal.Z);
    }

    /// <summary>Deforms the vertices of a model. The returned array comes from the frame's pool and may be longer than needed.</summary>
    public Vector3[] Deform(Vector3[] inVertices, int length, DeformPart part, bool transition, bool scale)
    {
        Vector3[] outVertices = FrameArrayPool<Vector3, Track>.New(length);
        Deform(length, part, transition, scale, inVertices, outVertices, [], []);
        return outVertices;
    }

    public void Deform(
        int length,
        DeformPart part,
        bool transition,
        bool scale,
        Vector3[] inVertices,
        Vector3[] outVertices,
        Vector3[] inNormals,
        Vector3[] outNormals
    ) => Deform(length, part, transition, scale, inVertices, outVertices, inNormals, outNormals, [], []);

    /// <summary>Deforms a whole model. Normals and tangents are optional.</summary>
    public void Deform(
        int length,
        DeformPart part,
        bool transition,
        bool scale,
        Vector3[] inVertices,
        Vector3[] outVertices,
        Vector3[] inNormals,
        Vector3[] outNormals,
        Vector4[] inTangents,
        Vector4[] outTangents
    )
    {
        Piece piece =
            transition ? Piece.RoadTransition
            : part == DeformPart.Road ? Piece.Road
            : part == DeformPart.RoadSide && scale ? Piece.ScaleRoadSide
            : Piece.Side;
        bool hasNormals = inNormals.Length > 0;
        bool hasTangents = inTangents.Length > 0;

        // `transform` scales z to a range from 0 to 1. Tangents and normals need z in metres.
        Matrix4x4 ways = Matrix4x4.Scale(new Vector3(1f, 1f, zSize)) * transform;
        Matrix4x4 normals = hasNormals ? ways.Inverse.Transposed : default;
        for (int i = 0; i < length; i++)
        {
            Vector3 point = transform.MultiplyPoint3x4(inVertices[i]);
            outVertices[i] = Place(piece, new Vector3(point.X, point.Y, 0f), point.Z, out Shear shear);
            if (hasNormals)
                outNormals[i] = bezierMatrix.MultiplyVector(shear.TransformNormal(normals.MultiplyVector(inNormals[i]))).Normalized;
            if (!hasTangents)
                continue;
            Vector4 tangent = inTangents[i];
            Vector3 way = ways.MultiplyVector(new Vector3(tangent.X, tangent.Y, tangent.Z));
            way = bezierMatrix.MultiplyVector(shear.Turn(way)).Normalized;
            outTangents[i] = new Vector4(way.X, way.Y, way.Z, tangent.W);
        }
    }

    private Vector3 Place(Piece piece, Vector3 position, float t, out Shear shear)
    {
        if (piece is Piece.Road or Piece.RoadTransition)
            ComputeBezierMatrix(t);
        else
            ComputeSmoothBezierMatrix(position.X, t);

        float widthRatio = vertex0WidthRatio + vertexWidthRatioLength * t;
        float sideRatio = roadSideRatio0 + roadSideRatioLength * t;
        float roadEdge = roadWidthTransition0 + roadWidthTransitionLength * t;
        float x = position.X;
        float twistDistance;
        shear = new Shear { Stretch = 1f, Cos = 1f };
        if (piece == Piece.Side)
        {
            twistDistance = roadEdge + roadSideWidth * sideRatio;
            x += twistDistance - (roadSideWidth + roadWidth);
        }
        else
        {
            (float from, float to, shear.Stretch) = piece switch
            {
                Piece.Road => (0f, 0f, widthRatio),
                Piece.RoadTransition => (transitionWidth, transitionWidth * widthRatio, transitionScale),
                _ => (roadWidth, roadEdge, sideRatio),
            };
            x = twistDistance = (x - from) * shear.Stretch + to;
            (shear.Sin, shear.Cos) = MathF.SinCos(twist0 + twistLength * t);
        }
        return bezierMatrix.MultiplyPoint3x4(Twist(position with { X = x }, t, twistDistance));
    }
}
