using System.Buffers;
using lumet.host;

namespace lumet.tarn.ui;

public sealed partial class MeshBuilder
{
    /// <summary>Geometry for one mesh.</summary>
    public sealed class Group(MeshBuilder builder) : IDisposable
    {
        public readonly MeshBuilder builder = builder;
        public int vertexCount, indexCount;
        public Vertex[] verticies = [];
        /// <summary>Three to a triangle, in the order they were added.</summary>
        public int[] indicies = [];
        /// <summary>Where the current primitive's vertices begin.</summary>
        public int head;
        /// <summary>Whether something was added or removed since the last paint ended.</summary>
        public bool change;
        private readonly List<int> removeIndicies = [];

        internal void Reserve(int vertices, int indices)
        {
            if (verticies.Length < vertexCount + vertices) Resize(ref verticies, vertexCount, vertexCount + vertexCount / 2 + vertices + 4);
            if (indicies.Length < indexCount + indices) Resize(ref indicies, indexCount, indexCount + indexCount / 2 + indices + 6);
        }

        // Builders come and go with what is in sight: their arrays are used again.
        private static void Resize<T>(ref T[] array, int count, int size)
        {
            T[] old = array;
            array = size == 0 ? [] : ArrayPool<T>.Shared.Rent(size);
            old.AsSpan(0, count).CopyTo(array);
            if (old.Length > 0) ArrayPool<T>.Shared.Return(old);
        }

        public void RemoveIndex(int index)
        {
            removeIndicies.Add(index);
            change = true;
            builder.meshMan.AlterStaticMesh = true;
        }

        /// <summary>
        /// Carries out the removals. A vertex belongs to one primitive only, so it's removed with any of its indices. The
        /// records of the geometry that stays get its new position.
        /// </summary>
        public void UpdateRemoveMesh(List<MeshRecord> list)
        {
            if (removeIndicies.Count == 0) return;
            bool[] gone = new bool[indexCount];
            int[] vertexMap = new int[vertexCount];
            foreach (int i in removeIndicies)
            {
                if (i >= indexCount) continue;
                gone[i] = true;
                vertexMap[indicies[i]] = -1;
            }
            removeIndicies.Clear();

            int vertices = 0;
            for (int i = 0; i < vertexCount; i++)
            {
                if (vertexMap[i] < 0) continue;
                verticies[vertices] = verticies[i];
                vertexMap[i] = vertices++;
            }
            vertexCount = vertices;

            int[] moved = new int[indexCount];
            int indices = 0;
            for (int i = 0; i < indexCount; i++)
            {
                moved[i] = gone[i] ? -1 : indices;
                if (!gone[i]) indicies[indices++] = vertexMap[indicies[i]];
            }
            indexCount = indices;

            foreach (MeshRecord record in list)
            {
                if (record.Groups == null || record.Indicies == null) continue;
                for (int i = record.Groups.Count - 1; i >= 0; i--)
                {
                    if (record.Groups[i] != this) continue;
                    int start = record.Indicies[i][0];
                    if (start < moved.Length && moved[start] >= 0)
                    {
                        record.Indicies[i][0] = moved[start];
                        continue;
                    }
                    record.Groups.RemoveAt(i);
                    record.Indicies.RemoveAt(i);
                }
            }
        }

        public void Dispose()
        {
            vertexCount = indexCount = 0;
            Resize(ref verticies, 0, 0);
            Resize(ref indicies, 0, 0);
        }
    }
}
