namespace Engine;

/// <summary>
/// Draws each material once off screen. A software renderer compiles a material when it is first drawn, which would interrupt the race.
/// </summary>
public static class DrawWarmUp
{
    private const int Side = 8;

    /// <summary>Draws each material of the renderers once. Does nothing with a graphics card.</summary>
    /// <param name="switches">Keywords that change during play. Each combination of them is drawn.</param>
    public static void Run(IEnumerable<Renderer> things, params ReadOnlySpan<string> switches)
    {
        if (!GraphicsCard.IsSoftwareRenderer)
            return;
        var known = new HashSet<Material>();
        RenderTexture nowhere = RenderTexture.GetTemporary(Side, Side, 24);
        Drawing.State before = Drawing.Save();
        Drawing.SetTarget(nowhere);
        Drawing.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Identity);
        foreach (Renderer thing in things)
        {
            for (int i = 0; i < thing._materials.Length; i++)
                if (thing._materials[i] is { IsDestroyed: false } material && known.Add(material))
                    Draw(thing.MeshToWarmUp ?? Drawing.Quad, i, material, switches);
        }
        Drawing.Restore(before);
        RenderTexture.ReleaseTemporary(nowhere);
    }

    private static void Draw(Mesh mesh, int part, Material material, ReadOnlySpan<string> switches)
    {
        part = Math.Min(part, mesh.SubMeshCount - 1);
        int mixtures = 1 << switches.Length;
        int own = 0;
        for (int i = 0; i < switches.Length; i++)
            if (HasSwitch(material.Shader, switches[i]) && !material.IsKeywordEnabled(switches[i]))
                own |= 1 << i;
        for (int mixture = 0; mixture < mixtures; mixture++)
        {
            if ((mixture & ~own) != 0)
                continue;
            for (int i = 0; i < switches.Length; i++)
                if (((mixture >> i) & 1) != 0)
                    material.Keywords[switches[i]] = true;
            // The zero matrix makes the mesh invisible.
            Drawing.DrawMesh(mesh, default, material, part);
            for (int i = 0; i < switches.Length; i++)
                if (((mixture >> i) & 1) != 0)
                    material.Keywords[switches[i]] = false;
        }
        int underlay = material.Shader.Definition.Underlay;
        if (underlay >= 0)
            Drawing.DrawMesh(mesh, default, material, part, underlay);
    }

    private static bool HasSwitch(Shader shader, string name) => Array.Exists(shader.Definition.Keywords, keyword => keyword.Name == name);
}
