/*
 * Checks how quads are gathered into meshes, sorted, recorded and thrown away, and how screen
 * draws are merged. A MeshManager hands out a builder for each material, the builder fills groups
 * of vertices, EndMesh puts the finished meshes into layerMeshes_ in drawing order and BeginMesh
 * starts over. The last test goes through Graphics and Batcher instead and reads what reached the
 * host's log.
 */
using lumet.tarn.ui;
using Vector3 = System.Numerics.Vector3;
using Vector4 = System.Numerics.Vector4;

namespace tests.graphics;

public class MeshTests
{
    /// <summary>
    /// The corners run from the upper left round to the lower left, with y pointing up. AddQuad
    /// relies on this order for its texture coordinates and its triangles.
    /// </summary>
    private static readonly Vector3[] corners_ = [new(0, 1, 0), new(1, 1, 0), new(1, 0, 0), new(0, 0, 0)];

    private static MeshManager MakeManager() => new(DrawingContext.Screen(), null, dynamic: true);

    private static lumet.tarn.ui.Material MakeMaterial(int queue) => new(new Shader("test", queue, default), null);

    [Fact]
    public void Groups_and_depths()
    {
        MeshManager manager = MakeManager();
        MeshBuilder builder = manager.GetMeshBuilder(MakeMaterial(2000));
        for (int i = 0; i < 10; i++) builder.AddQuad(corners_, 0, 0, 1, 1);
        // Each quad moves the depth on by 107.52, so ten of them take 1075.2 off the start. The
        // tolerance of 1 leaves room for float rounding at this size.
        Assert.Equal(1498976 - 10 * 107.52f, manager.CurrentDepth, 1f);
        MeshBuilder.Group group = builder.currentLayer.Current;
        Assert.Equal([(0f, 1f), (1f, 1f), (1f, 0f), (0f, 0f)], Array.ConvertAll(group.verticies[..4], v => (v.U, v.V)));
        // The second quad starts at vertex 4 and becomes the triangles 4 5 6 and 4 6 7, which
        // share a diagonal.
        Assert.Equal([4, 5, 6, 4, 6, 7], group.indicies[6..12]);
        for (int i = 10; i < 9168; i++) builder.AddQuad(corners_, 0, 0, 1, 1);
        // A group takes 9167 quads, which is 55002 indices and 36668 vertices. Quad 9168 opens a
        // second group with its 6 indices.
        Assert.Equal([55002, 6], builder.currentLayer.groups.ConvertAll(g => g.indexCount));
        Assert.Equal(9168 * 2, builder.GetTriangleCount());
        manager.BeginMesh();
        Assert.Equal(0, builder.GetTriangleCount());
        Assert.Equal(1498976, manager.CurrentDepth);
    }

    /// <summary>Depth layers first, then render queues; equal queues take the newest first.</summary>
    [Fact]
    public void Order()
    {
        MeshManager manager = MakeManager();
        lumet.tarn.ui.Material late = MakeMaterial(3000), early = MakeMaterial(2000), newer = MakeMaterial(2000);
        foreach (lumet.tarn.ui.Material m in new[] { late, early, newer }) manager.GetMeshBuilder(m).AddQuad(corners_, 0, 0, 1, 1);
        manager.EndMesh();
        // The two materials with queue 2000 are told apart by age alone, so the one whose builder
        // was asked for last comes first.
        Assert.Equal([newer, early, late], manager.layerMeshes_.ConvertAll(m => m.Material));
        manager.CurrentDepthLayer = 2;
        manager.GetMeshBuilder(early).AddQuad(corners_, 0, 0, 1, 1);
        manager.EndMesh();
        // A depth layer adds 100000 to the queue for each step: 2 × 100000 + 2000 = 202000. The
        // three meshes ended earlier stay in the list.
        Assert.Equal([2000, 2000, 3000, 202000], manager.layerMeshes_.ConvertAll(m => m.Queue));
    }

    [Fact]
    public void Depths_of_low_buffers()
    {
        MeshManager manager = MakeManager();
        manager.SetDepth(0, back: true);
        Assert.Equal(1500000, manager.CurrentDepth);
        Graphics.DepthBits = 24;
        manager = MakeManager();
        // The scale halves the far end from 1500000 to 750000. With 24 bits the offset of 100 is
        // taken off whole, giving 749900, and with 16 bits it's halved as well, giving 749950.
        Offscreen.SetLowDepthScaling(0.5f);
        manager.SetDepth(100, back: false);
        Assert.Equal(749900, manager.CurrentDepth);
        Graphics.DepthBits = 16;
        manager = MakeManager();
        manager.SetDepth(100, back: false);
        Assert.Equal(749950, manager.CurrentDepth);
        // The scale is static, so it goes back to 1 for the tests that follow.
        Offscreen.SetLowDepthScaling(1);
    }

    /// <summary>Recorded parts can be taken out of a mesh; records of what stays still point at it.</summary>
    [Fact]
    public void Records()
    {
        MeshManager manager = MakeManager();
        MeshBuilder builder = manager.GetMeshBuilder(MakeMaterial(2000));
        var records = new MeshRecord[3];
        for (int i = 0; i < 3; i++)
        {
            manager.BeginRecord();
            builder.ReadyAddition();
            // Each quad lies 10 further right than the one before, so the x of a vertex tells
            // later which record it came from.
            foreach (Vector3 c in corners_) builder.AddVertex(c + new Vector3(i * 10, 0, 0), Vector4.One);
            builder.AddQuadIndicies();
            records[i] = manager.EndRecord()!;
        }
        Assert.True(records[1].Delete());
        Assert.True(manager.AlterStaticMesh);
        manager.EndAlterRender();
        MeshBuilder.Group group = builder.currentLayer.Current;
        // Without the middle record 8 vertices and 12 indices are left. The third record's indices
        // move from 12 down to 6, or it would point past the end.
        Assert.Equal((8, 12, 6), (group.vertexCount, group.indexCount, records[2].Indicies![0][0]));
        // Index values have to follow the moved vertices too. Read through them, the second quad
        // left must show x from 20 to 21, the place of the third record.
        Assert.Equal([20, 21, 21, 20, 21, 20], Array.ConvertAll(group.indicies[6..12], i => (int)group.verticies[i].X));
        Assert.Same(records[0], MeshRecord.Combine(null, records[0]));
        Assert.Same(records[0], MeshRecord.Combine(records[0], null));
    }

    [Fact]
    public void Disposed_pictures_leave()
    {
        MeshManager manager = MakeManager();
        var image = Image.CreateImage(8, 8, Image.Format.ARGB32, Image.Filter.Point);
        var material = new lumet.tarn.ui.Material(new Shader("test", 2000, default), image);
        manager.GetMeshBuilder(material).AddQuad(corners_, 0, 0, 1, 1);
        manager.EndMesh();
        Assert.False(manager.CheckBrokenMesh());
        image.Dispose();
        Assert.True(manager.CheckBrokenMesh());
        // Starting a new mesh is what drops the builder whose picture is gone. Until then
        // CheckBrokenMesh reports it.
        manager.BeginMesh();
        Assert.Empty(manager.meshList_);
        Assert.Equal(0, manager.layerMeshesNum_);
    }

    /// <summary>What lies apart shares a draw; what covers something else keeps its place in the order.</summary>
    [Fact]
    public void Screen_order()
    {
        Graphics g = DrawingContext.Screen();
        Image a = Image.CreateImage(8, 8, Image.Format.ARGB32, Image.Filter.Point), b = Image.CreateImage(8, 8, Image.Format.ARGB32, Image.Filter.Point);
        for (int i = 0; i < 5; i++)
        {
            g.DrawImage(a, 0, i * 20);
            g.DrawImage(b, 20, i * 20);
        }
        Batcher.Flush();
        // The pictures are 8 wide and 20 apart, so no draw covers another. Ten alternating draws
        // become two, one for each texture, in the order in which the textures first appeared.
        Assert.Equal([a.GetImage()!.Id, b.GetImage()!.Id], DrawingContext.Host.Log.ConvertAll(d => d.Material.Texture));
        DrawingContext.Host.Log.Clear();
        g.DrawImage(a, 0, 0);
        g.DrawImage(b, 4, 4);
        // This draw covers part of b, so it can't join the first draw of a without slipping
        // underneath. The log was cleared above so that only these three are counted.
        g.DrawImage(a, 6, 6);
        Batcher.Flush();
        Assert.Equal(3, DrawingContext.Host.Log.Count);
        // A texture that changes is drawn first as it was.
        g.DrawImage(a, 0, 0);
        a.Clear(Graphics.RED);
        Assert.True(Batcher.IsEmpty);
    }
}
