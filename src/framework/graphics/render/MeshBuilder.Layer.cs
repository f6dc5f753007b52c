namespace lumet.tarn.ui;

public sealed partial class MeshBuilder
{
    /// <summary>The part of a builder that lies in one depth layer, in groups small enough for one mesh each.</summary>
    public sealed class Layer
    {
        /// <summary>The depth that a frame starts at; smaller is nearer.</summary>
        public const int DEPTH_MAX = 1498976;
        private const int VertexLimit = 59999, IndexLimit = 55000;

        private readonly MeshBuilder builder_;
        public readonly int layer;
        public readonly List<Group> groups;
        public int currentGroup;

        public Layer(MeshBuilder builder, int layer)
        {
            builder_ = builder;
            this.layer = layer;
            groups = [new Group(builder)];
        }

        public Group Current => groups[currentGroup];

        /// <summary>The group that takes the next primitive: the current group, or, when that's full, the group after it.</summary>
        internal Group Ready()
        {
            Group group = groups[currentGroup];
            if (group.vertexCount <= VertexLimit && group.indexCount < IndexLimit) return group;
            if (++currentGroup == groups.Count) groups.Add(new Group(builder_));
            return groups[currentGroup];
        }

        public int GetIndexCount()
        {
            int count = 0;
            foreach (Group group in groups) count += group.indexCount;
            return count;
        }
    }
}
