/*
 * Thins a closed triangle mesh by merging the two ends of one edge at a time, cheapest first.
 * Reduce copies the skin into a Work, whose constructor sums a Quadric of plane errors for each
 * vertex and then queues the edges by cost. ReduceTo takes edges off the queue and merges those
 * that pass the checks, and Collect packs what is left into a new Skin. Queued entries are not
 * updated when a merge changes their cost; version numbers expose them as stale.
 */
using System.Numerics;

namespace ContentBuilder.Shapes;

/// <summary>Takes triangles out of a skin where they matter least, so that few are left and the form stays.</summary>
public static class Simplifier
{
    /// <summary>Keeps triangles from becoming slivers where the surface is flat.</summary>
    private const double EVENNESS = 2e-4;

    /// <param name="skin">A closed surface.</param>
    /// <param name="triangles">How many may stay.</param>
    /// <param name="importance">How much finer than elsewhere the surface is to be at a place.</param>
    /// <param name="longest">No edge becomes longer, however flat the surface is.</param>
    public static Skin Reduce(Skin skin, int triangles, Func<Vector3, float> importance, float longest = float.PositiveInfinity)
    {
        var work = new Work(skin, importance, longest);
        work.ReduceTo(triangles);
        return work.Collect();
    }

    private sealed class Work
    {
        private readonly Vector3[] _positions;
        private readonly Vector3[] _normals;
        private readonly double[] _importance;
        private readonly Quadric[] _quadrics;
        /// <summary>
        /// Three vertex numbers per triangle; a removed one keeps its slot, filled with -1, so the
        /// numbers of the others stay valid.
        /// </summary>
        private readonly int[] _corners;
        private readonly List<int>[] _trianglesOf;
        private readonly int[] _versions;
        private readonly float _longest;
        /// <summary>
        /// The vertex numbers settle ties between equal costs, which the queue would hand out in no
        /// set order.
        /// </summary>
        private readonly PriorityQueue<(int A, int B, int Version), (double Cost, int A, int B)> _edges = new();
        private int _count;

        public Work(Skin skin, Func<Vector3, float> importance, float longest)
        {
            _longest = longest;
            (_positions, _normals, _corners) = ([.. skin.Positions], [.. skin.Normals], [.. skin.Corners]);
            // Runs on several threads, so importance must bear concurrent calls; AsOrdered keeps
            // each value at the index of its vertex.
            _importance = [.. _positions.AsParallel().AsOrdered().Select(position => (double)importance(position))];
            _quadrics = new Quadric[_positions.Length];
            _trianglesOf = [.. _positions.Select(_ => new List<int>(8))];
            _versions = new int[_positions.Length];
            _count = _corners.Length / 3;
            for (var triangle = 0; triangle < _count; triangle++)
            {
                var (a, b, c) = CornersOf(triangle);
                var area = Vector3.Cross(_positions[b] - _positions[a], _positions[c] - _positions[a]);
                var size = area.Length();
                // The cross product is as long as twice the triangle's area, so large triangles
                // weigh more. One with hardly any area has no usable normal and adds an empty
                // quadric.
                var plane = size > 1e-12f ? new Quadric(area / size, _positions[a], size) : default;
                foreach (var corner in (ReadOnlySpan<int>)[a, b, c])
                {
                    _quadrics[corner] += plane;
                    _trianglesOf[corner].Add(triangle);
                }
            }

            // A second pass, since a cost is right only once both ends have all their planes.
            // Neighbours on a closed surface run along their common edge in opposite directions,
            // so an edge 3-7 is offered where it runs from 3 to 7 and skipped where it runs back.
            for (var triangle = 0; triangle < _count; triangle++)
            {
                var (a, b, c) = CornersOf(triangle);
                if (a < b) Offer(a, b);
                if (b < c) Offer(b, c);
                if (c < a) Offer(c, a);
            }
        }

        public void ReduceTo(int triangles)
        {
            // A merge on a closed surface takes two triangles away, so 100 with a goal of 99 end
            // as 98. If the queue runs dry first, more than the goal remain.
            while (_count > triangles && _edges.TryDequeue(out var edge, out _))
            {
                // Live versions only rise, so an equal sum means that neither end has changed
                // since the edge was queued.
                if (_versions[edge.A] + _versions[edge.B] != edge.Version || _versions[edge.A] < 0 || _versions[edge.B] < 0) continue;

                var place = PlaceFor(edge.A, edge.B).Place;
                // A refused edge is dropped and comes back only when a later merge changes one of
                // its ends.
                if (MayMerge(edge.A, edge.B, place)) Merge(edge.A, edge.B, place);
            }
        }

        public Skin Collect()
        {
            var numbers = new Dictionary<int, int>();
            var corners = new List<int>();
            for (var i = 0; i < _corners.Length; i += 3)
            {
                if (_corners[i] < 0) continue;
                for (var side = 0; side < 3; side++)
                {
                    // Count is read before the entry goes in, so numbers start at 0. Positions and
                    // normals are listed in key order below, so nothing may be removed from this
                    // dictionary.
                    if (!numbers.TryGetValue(_corners[i + side], out var number)) numbers[_corners[i + side]] = number = numbers.Count;
                    corners.Add(number);
                }
            }

            return new Skin(
                [.. numbers.Keys.Select(vertex => _positions[vertex])], [.. numbers.Keys.Select(vertex => _normals[vertex])], [.. corners]);
        }

        private (int A, int B, int C) CornersOf(int triangle) =>
            (_corners[triangle * 3], _corners[triangle * 3 + 1], _corners[triangle * 3 + 2]);

        private void Offer(int a, int b)
        {
            if (a > b) (a, b) = (b, a);
            _edges.Enqueue((a, b, _versions[a] + _versions[b]), (PlaceFor(a, b).Cost, a, b));
        }

        private (Vector3 Place, double Cost) PlaceFor(int a, int b)
        {
            var quadric = _quadrics[a] + _quadrics[b];
            var (from, to) = (_positions[a], _positions[b]);
            var best = from;
            var bestCost = double.MaxValue;
            // The middle comes first and only a lower cost replaces it, so it wins ties, as on
            // flat ground.
            foreach (var place in (ReadOnlySpan<Vector3>)[(from + to) / 2, from, to])
            {
                var cost = quadric.Cost(place);
                if (cost >= bestCost) continue;
                (best, bestCost) = (place, cost);
            }

            var weight = Math.Max(_importance[a], _importance[b]);
            double length = Vector3.DistanceSquared(from, to);
            // length is already squared, so the added term grows with the fourth power of the
            // edge. An edge of 0.1 adds 0.0001 * 2e-4 = 2e-8; importance 2 makes the whole cost
            // four times as high, which postpones the merge.
            return (best, (bestCost + length * length * EVENNESS) * weight * weight);
        }

        /// <summary>A merge must not fold the surface over, nor tie two sheets together.</summary>
        private bool MayMerge(int a, int b, Vector3 place)
        {
            var shared = 0;
            foreach (var neighbour in NeighboursOf(a))
            {
                if (neighbour != b && NeighboursOf(b).Contains(neighbour)) shared++;
            }

            // On a closed surface the ends of an edge share the two corners opposite to it. A
            // third common neighbour means a ring of three edges without a triangle, which the
            // merge would pinch shut.
            return shared == 2 && IsNear(a, place) && IsNear(b, place) && KeepsFacing(a, b, place) && KeepsFacing(b, a, place);
        }

        private bool IsNear(int vertex, Vector3 place) =>
            float.IsInfinity(_longest) || NeighboursOf(vertex).All(neighbour => Vector3.Distance(_positions[neighbour], place) <= _longest);

        private HashSet<int> NeighboursOf(int vertex)
        {
            var found = new HashSet<int>();
            foreach (var triangle in _trianglesOf[vertex])
            {
                var (a, b, c) = CornersOf(triangle);
                found.Add(a);
                found.Add(b);
                found.Add(c);
            }

            found.Remove(vertex);
            return found;
        }

        private bool KeepsFacing(int moved, int partner, Vector3 place)
        {
            foreach (var triangle in _trianglesOf[moved])
            {
                var (a, b, c) = CornersOf(triangle);
                // Triangles that touch both ends vanish in the merge, so their facing does not
                // matter.
                if (a == partner || b == partner || c == partner) continue;

                var before = Vector3.Cross(_positions[b] - _positions[a], _positions[c] - _positions[a]);
                var after = Vector3.Cross(At(b) - At(a), At(c) - At(a));
                // 0.6 is the cosine of about 53 degrees, the furthest a triangle may turn in one
                // merge.
                if (Vector3.Dot(before, after) < 0.6f * before.Length() * after.Length()) return false;
            }

            return true;

            Vector3 At(int vertex) => vertex == moved ? place : _positions[vertex];
        }

        private void Merge(int kept, int gone, Vector3 place)
        {
            _positions[kept] = place;
            // The tiny vector keeps opposite normals, whose sum is zero, from becoming NaN.
            _normals[kept] = Vector3.Normalize(_normals[kept] + _normals[gone] + new Vector3(1e-9f));
            _importance[kept] = Math.Max(_importance[kept], _importance[gone]);
            _quadrics[kept] += _quadrics[gone];
            foreach (var triangle in _trianglesOf[gone])
            {
                var (a, b, c) = CornersOf(triangle);
                if (a == kept || b == kept || c == kept)
                {
                    foreach (var corner in (ReadOnlySpan<int>)[a, b, c])
                    {
                        // The list of the vertex that goes is being walked here, and removing from
                        // it would throw; it is cleared after the loop.
                        if (corner != gone) _trianglesOf[corner].Remove(triangle);
                    }

                    _corners[triangle * 3] = _corners[triangle * 3 + 1] = _corners[triangle * 3 + 2] = -1;
                    _count--;
                    continue;
                }

                for (var side = 0; side < 3; side++)
                {
                    if (_corners[triangle * 3 + side] == gone) _corners[triangle * 3 + side] = kept;
                }

                _trianglesOf[kept].Add(triangle);
            }

            _trianglesOf[gone].Clear();
            // Half the minimum lets two such versions be added without overflow, and the sum never
            // matches a queued one.
            _versions[gone] = int.MinValue / 2;
            _versions[kept]++;
            // Comes last, as the new costs need the merged place, quadric, triangles and version.
            foreach (var neighbour in NeighboursOf(kept).Order()) Offer(kept, neighbour);
        }
    }

    /// <summary>Sums up squared distances to planes.</summary>
    private readonly record struct Quadric(
        double Xx, double Xy, double Xz, double Xw, double Yy, double Yz, double Yw, double Zz, double Zw, double Ww)
    {
        public Quadric(Vector3 normal, Vector3 point, double weight) : this(normal.X, normal.Y, normal.Z, -Vector3.Dot(normal, point), weight) { }

        private Quadric(double x, double y, double z, double w, double weight)
            : this(x * x * weight, x * y * weight, x * z * weight, x * w * weight, y * y * weight, y * z * weight, y * w * weight,
                z * z * weight, z * w * weight, w * w * weight) { }

        public static Quadric operator +(Quadric a, Quadric b) => new(
            a.Xx + b.Xx, a.Xy + b.Xy, a.Xz + b.Xz, a.Xw + b.Xw, a.Yy + b.Yy, a.Yz + b.Yz, a.Yw + b.Yw, a.Zz + b.Zz, a.Zw + b.Zw, a.Ww + b.Ww);

        /// <summary>
        /// Sums weight times squared distance over the planes. For the plane z = 0 with weight 2
        /// only Zz is set, to 2, so a point at z = 3 costs 2 * 9 = 18. Rounding can push the sum
        /// slightly below zero, hence the Max.
        /// </summary>
        public double Cost(Vector3 p) => Math.Max(0,
            Xx * p.X * p.X + Yy * p.Y * p.Y + Zz * p.Z * p.Z + Ww +
            2 * (Xy * p.X * p.Y + Xz * p.X * p.Z + Yz * p.Y * p.Z + Xw * p.X + Yw * p.Y + Zw * p.Z));
    }
}
