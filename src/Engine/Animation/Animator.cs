/*
 * Plays an AnimatorController on the bones below its object, with one Layer for each list of
 * states. A Stage got from the world calls Advance on active animators once per frame phase;
 * Advance takes a due transition, adds the time, lets the Layer write the pose and, for layer 0,
 * moves the figure. Layers are posed in rising order, so a later one overwrites bones that an
 * earlier one also names. Triggers and numbers are shared by the layers, and triggers are dropped
 * once they have all advanced. Each Layer keeps the bones it found for its clip, so Rebind is
 * needed after bones are replaced.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Moves the bones below its object by the clips of a controller.</summary>
[Element("animator", Is3D = true)]
[Downloadable]
public sealed class Animator : Component
{
    private readonly Dictionary<string, int> _numbers = [];
    private readonly HashSet<string> _triggers = [];
    private readonly List<StateBehaviour> _behaviours = [];
    private Layer[] _layers = [];
    private AnimatorController? _controller;
    private AnimatorOverrideController? _overrides;
    private AnimationClip? _clip;

    /// <summary>Takes the place of the built-in motion: how far and by what turn the figure moves in this step.</summary>
    public event Action<Vector3, Quaternion>? RootMoved;

    [Optional]
    public AnimatorController? Controller
    {
        get => _controller;
        // Even the same controller gets new layers here, so its states begin anew. Triggers and
        // numbers stay.
        set
        {
            // The old layers are dropped next, so they must give up their hold on the face while
            // they can still be reached.
            foreach (var layer in _layers) layer.LetGoOfFace();
            (_controller, _overrides, _layers) = (value, null, []);
            // Index 0 stands for the controller's own States, so two upper layers give the indices
            // 0, 1 and 2.
            if (value is not null)
                _layers = [.. Enumerable.Range(0, value.UpperLayers.Count + 1).Select(index => new Layer(value.StatesOf(index)))];
        }
    }

    /// <summary>The controller with some clips exchanged. States and times go on.</summary>
    public AnimatorOverrideController? Overrides
    {
        get => _overrides;
        set
        {
            // Must come before the assignment below, because the Controller setter clears
            // _overrides.
            if (value is not null && value.Controller != _controller) Controller = value.Controller;
            _overrides = value;
        }
    }

    /// <summary>One clip to loop, for figures that need no controller.</summary>
    [Optional]
    public AnimationClip? Clip
    {
        get => _clip;
        set
        {
            // Setting the clip that already plays must not start it over.
            if (ReferenceEquals(_clip, value)) return;

            _clip = value;
            Controller = value is null ? null : AnimatorController.Of(value);
        }
    }

    /// <summary>0 freezes the pose.</summary>
    [Optional]
    public float Speed { get; set; } = 1;

    /// <summary>Whether clips that walk carry the object along.</summary>
    [Optional]
    public bool ApplyRootMotion { get; set; } = true;

    public static int HashOf(string name)
    {
        // FNV-1a over the UTF-16 letters, wrapping at 32 bits. Unlike string.GetHashCode it gives
        // the same number in every run, so hashes may be kept.
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619u;
        return (int)hash;
    }

    public AnimatorStateInfo GetCurrentState(int layer = 0)
    {
        // A layer enters its first state only in Advance, so until then, as for a layer that is
        // too high, the answer is the default.
        if (layer >= _layers.Length || _layers[layer].State is not { } state) return default;

        // Seconds is not wrapped at the clip's end: 5 seconds into a clip of 2 give 2.5, two loops
        // and a half.
        var length = LengthOf(state);
        return new AnimatorStateInfo(HashOf(state.Name), length, _layers[layer].Seconds / length);
    }

    /// <summary>A behaviour that hears of every state of this animator alone, whichever controller it has.</summary>
    public T GetOrAddBehaviour<T>() where T : StateBehaviour, new()
    {
        // An existing behaviour of a type derived from T is also taken. A new one hears only of
        // what happens from now on.
        if (_behaviours.OfType<T>().FirstOrDefault() is not { } behaviour) _behaviours.Add(behaviour = new T());
        return behaviour;
    }

    /// <summary>
    /// Waits for the next Advance and is gone after it, whether or not a transition used it.
    /// </summary>
    public void SetTrigger(string name) => _triggers.Add(name);

    public void SetInteger(string name, int value) => _numbers[name] = value;

    public int GetInteger(string name) => _numbers.GetValueOrDefault(name);

    /// <summary>Goes to a state at once, at a share of its clip. An unknown state changes nothing.</summary>
    public void Play(string state, int layer = 0, float normalizedTime = 0) => Play(HashOf(state), layer, normalizedTime);

    public void Play(int stateHash, int layer = 0, float normalizedTime = 0)
    {
        // The share counts on the clip that really plays, overrides included: 0.5 of a 2 second
        // clip starts at 1 second.
        if (Find(stateHash, layer) is { } state) Enter(layer, state, normalizedTime * LengthOf(state), 0);
    }

    public void PlayInFixedTime(string state, int layer = 0, float seconds = 0)
    {
        if (Find(HashOf(state), layer) is { } found) Enter(layer, found, seconds, 0);
    }

    /// <summary>Finds the bones anew, after others took their place. Movements go on.</summary>
    public void Rebind()
    {
        // Only the binding is dropped; the next Pose searches the bones by name again.
        foreach (var layer in _layers) layer.ForgetBones();
    }

    /// <summary>Moves on by some seconds and poses the bones.</summary>
    public void Advance(float seconds)
    {
        for (var i = 0; i < _layers.Length; i++) Advance(i, seconds * Speed);
        // Cleared only now, so that one trigger can move several layers in the same step.
        _triggers.Clear();
    }

    protected override void OnCreated() => Stage.Of(World.Current).Add(this);

    protected override void OnDestroyed() => Stage.Of(World.Current).Remove(this);

    private AnimationClip? ClipOf(AnimatorState state) => _overrides is null ? state.Clip : _overrides.Find(state);

    /// <summary>Seconds after which the state counts a loop; one without a clip counts seconds.</summary>
    private float LengthOf(AnimatorState state) => ClipOf(state)?.Length ?? 1;

    private AnimatorState? Find(int stateHash, int layer)
    {
        if (layer >= _layers.Length) return null;

        foreach (var state in _layers[layer].States)
        {
            // With equal names the first state in the list wins.
            if (HashOf(state.Name) == stateHash) return state;
        }

        return null;
    }

    private void Enter(int layer, AnimatorState state, float seconds, float fade)
    {
        _layers[layer].Enter(state, seconds, fade);
        if (_behaviours.Count == 0) return;

        // Read after the layer has changed, so behaviours are told of the new state.
        var info = GetCurrentState(layer);
        foreach (var behaviour in _behaviours) behaviour.OnStateEnter(this, info, layer);
    }

    private void Advance(int index, float seconds)
    {
        var layer = _layers[index];
        // The first state listed is the starting one.
        if (layer.State is null && layer.States.Count > 0) Enter(index, layer.States[0], 0, 0);
        if (layer.State is not { } state) return;

        foreach (var transition in state.Transitions)
        {
            // The first due transition whose target exists wins, and at most one is taken per
            // step; one with an unknown target is passed over.
            if (!IsDue(transition, layer) || Find(HashOf(transition.To), index) is not { } next) continue;

            Enter(index, next, 0, transition.Duration);
            state = next;
            break;
        }

        if (ClipOf(state) is not { } clip) return;

        var before = layer.Seconds;
        layer.Seconds += seconds * state.Speed;
        // The fade gets the time without the state's own speed and without its sign, so it goes
        // forward even when the clip runs backwards.
        layer.Pose(Transform, clip, MathF.Abs(seconds));
        // The unwrapped times let RootStep count loops: from 1.9 to 2.1 in a 2 second clip is a
        // short step on, not a jump back to the start.
        if (index == 0 && clip.MovesRoot) Move(clip, before, layer.Seconds);
        if (_behaviours.Count == 0) return;

        var info = GetCurrentState(index);
        foreach (var behaviour in _behaviours) behaviour.OnStateMove(this, info, index);
    }

    private bool IsDue(AnimatorTransition transition, Layer layer)
    {
        // A trigger outranks a number, and a number outranks the end of the clip; only the first
        // one named is looked at.
        if (transition.Trigger.Length > 0) return _triggers.Contains(transition.Trigger);
        if (transition.Number.Length > 0) return GetInteger(transition.Number) == transition.Is;
        // Without a clip the length is 0 here, not the 1 of LengthOf, so such a state is over as
        // soon as it begins.
        return layer.Seconds >= (ClipOf(layer.State!)?.Length ?? 0);
    }

    private void Move(AnimationClip clip, float from, float to)
    {
        var pose = clip.RootStep(from, to);
        // The clip's step is in the figure's own directions and size, so it is scaled and then
        // turned by the rotation held before this step's turn.
        var step = Vector3.Transform(pose.Place * Transform.WorldScale, Transform.Rotation);
        // A listener replaces the built-in motion whatever ApplyRootMotion says.
        if (RootMoved is { } moved) moved(step, pose.Rotation);
        else if (ApplyRootMotion)
        {
            Transform.Position += step;
            Transform.LocalRotation *= pose.Rotation;
        }
    }

    /// <summary>Poses all animators in the phase of the frame that is theirs.</summary>
    private sealed class Stage
    {
        private readonly List<Animator> _animators = [];

        public Stage() => World.Current.Frame.Add(FramePhase.Animators, Step);

        public static Stage Of(World world) => world.Get<Stage>();

        public void Add(Animator animator) => _animators.Add(animator);

        public void Remove(Animator animator) => _animators.Remove(animator);

        private void Step()
        {
            // Counted by index because an animator's listeners may add or remove animators
            // meanwhile, which would break a foreach.
            for (var i = 0; i < _animators.Count; i++)
            {
                if (_animators[i].IsActiveAndEnabled) _animators[i].Advance(Time.DeltaTime);
            }
        }
    }

    /// <summary>One state at a time, and what is left of the pose before it.</summary>
    private sealed class Layer(IReadOnlyList<AnimatorState> states)
    {
        private AnimationClip? _boundClip;
        /// <summary>
        /// Runs parallel to the bound clip's Bones, with null where no such bone was found.
        /// </summary>
        private Transform?[] _bones = [];
        private (SkinnedMeshRenderer? Mesh, int Shape)[] _shapes = [];
        private LivelyFace? _face;
        private bool _leadsFace;
        /// <summary>
        /// Goes by the same indices as _bones, but may be longer.
        /// </summary>
        private (Quaternion Rotation, Vector3 Position)[] _formerPose = [];
        private float _fade, _faded;
        /// <summary>
        /// Tells the next Pose to store the bones as they stand before it overwrites them.
        /// </summary>
        private bool _isFadeNew;

        public IReadOnlyList<AnimatorState> States => states;

        public AnimatorState? State { get; private set; }

        public float Seconds { get; set; }

        public void Enter(AnimatorState state, float seconds, float fade)
        {
            (State, Seconds, _fade, _faded, _isFadeNew) = (state, seconds, fade, 0, fade > 0);
        }

        public void ForgetBones() => _boundClip = null;

        public void LetGoOfFace(bool atOnce = false)
        {
            _face?.LetGo(this, atOnce);
            _face = null;
        }

        public void Pose(Transform root, AnimationClip clip, float passed)
        {
            // Binding comes first because the former pose is stored by the new clip's bone
            // indices.
            if (clip != _boundClip) Bind(root, clip);
            if (_isFadeNew) KeepFormerPose();
            _faded += passed;
            var share = _fade > 0 ? Smoothing.SmoothStep(_faded / _fade) : 1;

            // In a looping clip of 60 steps, place 59.5 gives steps 59 and 0 with a share of 0.5.
            var (from, to, between) = clip.FindFrames(Seconds);
            for (var i = 0; i < _bones.Length; i++)
            {
                if (_bones[i] is not { } bone) continue;

                var track = clip.Bones[i];
                var rotation = track.Rotations.Length == 1
                    ? track.Rotations[0]
                    : Quaternion.Slerp(track.Rotations[from], track.Rotations[to], between);
                // Once the share is 1 the former pose is not read, as it may be missing or belong
                // to other bones.
                bone.LocalRotation = share >= 1 ? rotation : Quaternion.Slerp(_formerPose[i].Rotation, rotation, share);
                if (track.Places.Length == 0) continue;

                var position = track.Places.Length == 1
                    ? track.Places[0]
                    : Vector3.Lerp(track.Places[from], track.Places[to], between);
                bone.LocalPosition = share >= 1 ? position : Vector3.Lerp(_formerPose[i].Position, position, share);
            }

            // What was recorded of a face counts more than the movement's own expression.
            var ledFace = _leadsFace;
            // Without a face the comparison with null gives true, so the shapes are still written.
            _leadsFace = _face?.IsLeftTo(this) != false;
            if (!_leadsFace) return;

            // A movement names only the shapes that it needs.
            if (!ledFace) _face?.Rest();
            for (var i = 0; i < _shapes.Length; i++)
            {
                // A value track has no case for a single entry, so it needs a value for every
                // step.
                var values = clip.Values[i].Values;
                _shapes[i].Mesh?.SetBlendShapeWeight(_shapes[i].Shape, values[from] + (values[to] - values[from]) * between);
            }
        }

        private void Bind(Transform root, AnimationClip clip)
        {
            // This can fall into a running fade, say 0.1 seconds into 0.25, when an override
            // changes the clip. The rest of the fade then starts from what the bones show now.
            _boundClip = clip;
            // The pose that gives way is kept by the bones of the clip.
            _isFadeNew |= _faded < _fade;
            _bones = [.. clip.Bones.Select(track => root.FindDeep(track.Bone))];
            var face = clip.Values.Length == 0 ? null : root.SceneObject.GetComponentInChildren<SkinnedMeshRenderer>(true);
            _shapes = [.. clip.Values.Select(track => (face, face?.Mesh?.FindBlendShape(track.Name) ?? -1))];
            // A clip of a video begins with its own face, not with what is left of the last one's.
            LetGoOfFace(atOnce: _fade == 0);
            // Set only after LetGoOfFace, which releases the former face and clears this field.
            _face = face?.GetComponent<LivelyFace>();
            _leadsFace = false;
            _face?.Hold(this);
        }

        private void KeepFormerPose()
        {
            _isFadeNew = false;
            // Grows only when too short, so most fades allocate nothing.
            if (_formerPose.Length < _bones.Length) _formerPose = new (Quaternion, Vector3)[_bones.Length];
            for (var i = 0; i < _bones.Length; i++)
            {
                if (_bones[i] is { } bone) _formerPose[i] = (bone.LocalRotation, bone.LocalPosition);
            }
        }
    }
}
