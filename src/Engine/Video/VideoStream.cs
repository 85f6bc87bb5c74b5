using System.Diagnostics;

namespace Engine;

/// <summary>
/// Decodes a film a little ahead of its clock, on a thread of its own. The clock starts at the sought moment and
/// goes on counting when the film begins anew, where the position in the film is 0 again.
/// </summary>
internal sealed class VideoStream : IDisposable
{
    private const int MAX_WAITING_PICTURES = 8;
    private const int MIN_WAITING_PICTURES = 3;
    private const int WAITING_BYTES = 24_000_000;
    private const int STACK_BYTES = 256 * 1024;

    /// <summary>Starting the decoder takes as long as playing a short film; this often it runs through one at a time.</summary>
    private const int REPETITIONS = 30;

    /// <summary>Decoding begins this part of a picture early, or rounding could skip the sought one.</summary>
    private const double EARLY_START = 0.25;
    private const double HALF_STEP = 0.5;

    /// <summary>Sound that comes earlier waits for its pictures.</summary>
    private const double MAX_SOUND_LEAD = 0.5;

    /// <summary>How often the connection of a film that was seen already is tried again without a new picture.</summary>
    private const int MAX_RETRIES = 30;

    private static readonly TimeSpan RETRY_DELAY = TimeSpan.FromSeconds(2);
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(10);

    private readonly object _lock = new();
    private readonly DecodingOrder _order;
    private readonly Queue<VideoFrame> _pictures = [];
    private readonly SampleQueue _sound;

    /// <summary>The position from which the decoder shall begin; none unless a task waits for it.</summary>
    private double? _taskStart = 0;

    /// <summary>The position behind the last decoded picture; counts on while one decoder runs through the film several times.</summary>
    private double _decodedUntil;

    /// <summary>The clock at which position 0 of the decoder stands.</summary>
    private double _runStart;
    private double _soundEnd;
    private double? _endClock;
    private int _run;

    /// <summary>Counts the orders given; what was decoded for an earlier one is void.</summary>
    private int _task;
    private bool _isDecoding;
    private bool _readsSoundApart;
    private int _retries;
    private VideoDecoder? _decoder;
    private VideoInfo? _info;
    private MediaException? _failure;
    private volatile bool _loops;
    private volatile State _state = new(null, 0, null, null);
    private bool _isDisposed;

    public VideoStream(DecodingOrder order, bool loops)
    {
        // The thread looks at both at once.
        (_order, _loops) = (order, loops);
        _sound = new(order.WithSound ? AudioEngine.FREQUENCY : 0);

        // Starting a thread waits until it runs, which can take longer than a frame.
        ThreadPool.QueueUserWorkItem(_ => new Thread(Work, STACK_BYTES) { IsBackground = true, Name = "Video decoder" }.Start());
    }

    public VideoInfo? Info => _state.Info;

    /// <summary>Why no more pictures will come after those that wait.</summary>
    public MediaException? Failure => _state.Failure;

    /// <summary>When the film is over; unknown until all of it was decoded.</summary>
    public double? EndClock => _state.EndClock;

    /// <summary>The moment up to which there are pictures to show.</summary>
    public double ReadyUntil => _state.ReadyUntil;

    public bool Loops
    {
        get => _loops;
        set
        {
            lock (_lock)
            {
                _loops = value;
                if (value && _endClock is { } end) BeginNextRun(end);
            }
        }
    }

    /// <summary>The clock at the first sound that waits to be heard; <see cref="_soundEnd"/> stands behind the last.</summary>
    private double SoundStart => _soundEnd - (double)_sound.Frames / AudioEngine.FREQUENCY;

    private bool IsMoreToCome => _endClock is null && _failure is null && !_isDisposed;

    public void Seek(double position)
    {
        lock (_lock)
        {
            AbandonTask();
            DropPictures();
            _sound.Clear();
            _endClock = null;
            _failure = null;
            _runStart = 0;
            _run = 0;
            _soundEnd = _decodedUntil = position;
            _taskStart = position;
            Announce();
        }
    }

    /// <summary>Ends the decoder but keeps what waits to be shown.</summary>
    public void Rest()
    {
        lock (_lock)
        {
            if (_isDecoding || _taskStart is not null) AbandonTask();
        }
    }

    /// <summary>Goes on where <see cref="Rest"/> broke off.</summary>
    public void Wake()
    {
        lock (_lock)
        {
            if (_isDecoding || _taskStart is not null || _endClock is not null || _failure is not null) return;

            var runs = CountRuns(_decodedUntil);
            var passed = runs * (_info?.Seconds ?? 0);
            _run += runs;
            _runStart += passed;
            _decodedUntil -= passed;
            _taskStart = _decodedUntil;
            Announce();
        }
    }

    /// <summary>
    /// Hands over the picture that is due, if it is a new one; its memory goes back to <see cref="FrameBufferPool"/>. Unless a
    /// recording waits for it, a decoder that is busy with the pictures holds nobody up: the next frame asks again.
    /// </summary>
    public VideoFrame? TakePicture(double clock, bool waits)
    {
        if (!Monitor.TryEnter(_lock, waits ? Timeout.Infinite : 0)) return null;

        try
        {
            VideoFrame? due = null;
            while (_pictures.TryPeek(out var next) && next.Clock <= clock)
            {
                if (due is not null) FrameBufferPool.GiveBack(due.Pixels);
                due = _pictures.Dequeue();
            }
            if (due is not null) Announce();
            return due;
        }
        finally
        {
            Monitor.Exit(_lock);
        }
    }

    /// <summary>Blocks until the picture of this moment is there, for films that are recorded and not watched.</summary>
    public void WaitFor(double clock)
    {
        lock (_lock)
        {
            while (ReadyUntil <= clock && IsMoreToCome)
                if (!Monitor.Wait(_lock, PATIENCE)) return;
        }
    }

    /// <summary>Answers how many frames of sound there were, and the clock after them; a recording waits for them.</summary>
    public int ReadSound(Span<float> stereo, bool waits, out double clock)
    {
        lock (_lock)
        {
            while (waits && CountReadySound() * AudioEngine.CHANNELS < stereo.Length && IsMoreToCome)
                if (!Monitor.Wait(_lock, PATIENCE)) break;

            var frames = _sound.Dequeue(stereo[..Math.Min(stereo.Length, CountReadySound() * AudioEngine.CHANNELS)]);
            clock = SoundStart;
            if (frames > 0) Announce();
            return frames;
        }
    }

    /// <summary>Throws away what would have been heard before this moment.</summary>
    public void SkipSound(double clock)
    {
        lock (_lock)
        {
            _sound.DropFirst((int)((clock - SoundStart) * AudioEngine.FREQUENCY));
            Announce();
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            _isDisposed = true;
            AbandonTask();
            DropPictures();
        }
    }

    /// <summary>Sound is heard only up to the last decoded picture, or the end of the film could be overheard.</summary>
    private int CountReadySound() =>
        Math.Clamp((int)Math.Round((ReadyUntil - SoundStart) * AudioEngine.FREQUENCY), 0, _sound.Frames);

    /// <summary>Wakes those who wait, and publishes what the player looks at in every frame without waiting.</summary>
    private void Announce()
    {
        _state = new(_info, _endClock ?? _runStart + _decodedUntil, _endClock, _pictures.Count == 0 ? _failure : null);
        Monitor.PulseAll(_lock);
    }

    private void AbandonTask()
    {
        _task++;
        _taskStart = null;
        _decoder?.Abort();
        _decoder = null;
        _isDecoding = false;
        Announce();
    }

    private void DropPictures()
    {
        while (_pictures.TryDequeue(out var picture)) FrameBufferPool.GiveBack(picture.Pixels);
    }

    private void BeginNextRun(double clock)
    {
        _endClock = null;
        _runStart = clock;
        _decodedUntil = 0;
        _taskStart = 0;
        _run++;
        Announce();
    }

    private void Work()
    {
        while (TakeTask(out var task, out var from))
        {
            var wasSeen = Info is not null;
            try
            {
                Decode(task, from);
            }
            catch (MediaException e) when (!_readsSoundApart && VideoDecoder.MissesSound(e))
            {
                _readsSoundApart = true;
                BeginAgain(task, from);
            }
            catch (MediaException e)
            {
                var mayComeBack = e.Error is MediaError.AddressNotFound or MediaError.ConnectionLost or MediaError.TimedOut;
                if (wasSeen && mayComeBack && _retries < MAX_RETRIES) TryAgain(task);
                else Fail(task, e);
            }
        }
    }

    private void BeginAgain(int task, double from)
    {
        lock (_lock)
        {
            if (task == _task) (_decoder, _taskStart) = (null, from);
        }
    }

    /// <summary>Goes on after a while where the film broke off, unless there is another order by then.</summary>
    private void TryAgain(int task)
    {
        _retries++;
        lock (_lock)
        {
            _decoder = null;
            for (var since = Stopwatch.GetTimestamp(); task == _task && Stopwatch.GetElapsedTime(since) < RETRY_DELAY;)
                Monitor.Wait(_lock, RETRY_DELAY);
            if (task != _task) return;

            _isDecoding = false;
            Wake();
        }
    }

    private bool TakeTask(out int task, out double from)
    {
        lock (_lock)
        {
            while (_taskStart is null && !_isDisposed) Monitor.Wait(_lock);

            task = _task;
            from = _taskStart ?? 0;
            _taskStart = null;
            _isDecoding = !_isDisposed;
            return _isDecoding;
        }
    }

    private void Decode(int task, double from)
    {
        var rate = Info?.FrameRate;
        var first = rate is null ? from : Math.Floor(from * rate.Value + 0.01) / rate.Value;
        using var decoder = VideoDecoder.Start(_order with
        {
            From = rate is { } known ? Math.Max(0, first - EARLY_START / known) : first,
            // Sound and pictures of a film can differ in length, so that together they would drift apart.
            Repetitions = Loops && first == 0 && !_order.WithSound ? REPETITIONS : 0,
            ReadsSoundApart = _readsSoundApart,
        });
        if (!Begin(task, decoder)) return;

        YuvConverter.Prepare();
        var info = decoder.ReadInfo();
        if (!SetInfo(task, info)) return;

        var yuv = new byte[YuvConverter.GetByteCount(info.Width, info.Height)];
        var pictures = 0;
        var soundFrames = 0L;
        // ffmpeg keeps sound and pictures together only as long as neither is missing for ten seconds.
        var early = new Queue<(double Position, float[] Samples)>();
        while (decoder.ReadNext(out var isSound, out var bytes))
        {
            if (isSound)
            {
                var samples = new float[bytes / sizeof(float)];
                if (!decoder.ReadData(samples)) return;

                early.Enqueue((first + (double)soundFrames / AudioEngine.FREQUENCY, samples));
                soundFrames += samples.Length / AudioEngine.CHANNELS;
            }
            else
            {
                var isNew = bytes > 0;
                if (isNew && decoder.ReadData(yuv) && !AddPicture(task, yuv, info, first + pictures / info.FrameRate)) return;

                pictures++;
            }

            while (early.TryPeek(out var next) && IsSoundDue(next.Position))
                if (!AddSound(task, early.Dequeue().Samples, next.Position)) return;
        }

        EndRun(task, first + pictures / info.FrameRate, pictures > 0);
    }

    private bool Begin(int task, VideoDecoder decoder)
    {
        lock (_lock)
        {
            if (task != _task) return false;

            _decoder = decoder;
            return true;
        }
    }

    private bool SetInfo(int task, VideoInfo info)
    {
        lock (_lock)
        {
            if (task == _task) _info ??= info;
            Announce();
            return task == _task;
        }
    }

    private int CountRuns(double position) =>
        _info is { Seconds: > 0 } info ? (int)((position + HALF_STEP / info.FrameRate) / info.Seconds) : 0;

    /// <param name="position">Goes on counting where one decoder runs through the film several times.</param>
    private bool AddPicture(int task, ReadOnlySpan<byte> yuv, VideoInfo info, double position)
    {
        var size = info.Width * info.Height * 4;
        var pixels = FrameBufferPool.Take(size);
        YuvConverter.ToRgba(yuv, info.Width, info.Height, info.ColorMatrix, pixels);

        var limit = Math.Clamp(WAITING_BYTES / size, MIN_WAITING_PICTURES, MAX_WAITING_PICTURES);
        lock (_lock)
        {
            while (_pictures.Count >= limit && task == _task)
            {
                // The pictures would wait for ever for sound that comes behind them, or not at all.
                var isSoundMissing = _order.WithSound && info.HasSound && _soundEnd < _runStart + _decodedUntil - 1 / info.FrameRate;
                if (isSoundMissing) AddSound(task, [], _decodedUntil);
                else Monitor.Wait(_lock);
            }

            if (task != _task)
            {
                FrameBufferPool.GiveBack(pixels);
                return false;
            }

            _retries = 0;
            var runs = CountRuns(position);
            _pictures.Enqueue(new(pixels, _runStart + position, Math.Max(0, position - runs * info.Seconds), _run + runs));
            _decodedUntil = position + 1 / info.FrameRate;
            Announce();
            return true;
        }
    }

    private bool IsSoundDue(double position)
    {
        lock (_lock) return position <= _decodedUntil + MAX_SOUND_LEAD;
    }

    /// <summary>Appends sound so that it stays in step, also where decoding was broken off and taken up again.</summary>
    private bool AddSound(int task, ReadOnlySpan<float> stereo, double position)
    {
        lock (_lock)
        {
            var missing = (int)Math.Round((_runStart + position - _soundEnd) * AudioEngine.FREQUENCY);
            if (missing > 0 && !Append(task, new float[missing * AudioEngine.CHANNELS])) return false;

            var known = Math.Clamp(-missing * AudioEngine.CHANNELS, 0, stereo.Length);
            return Append(task, stereo[known..]);
        }
    }

    private bool Append(int task, ReadOnlySpan<float> stereo)
    {
        while (stereo.Length > 0)
        {
            while (_sound.FreeFrames == 0 && task == _task) Monitor.Wait(_lock);
            if (task != _task) return false;

            var part = stereo[..Math.Min(stereo.Length, _sound.FreeFrames * AudioEngine.CHANNELS)];
            _sound.Enqueue(part);
            _soundEnd += (double)part.Length / AudioEngine.CHANNELS / AudioEngine.FREQUENCY;
            stereo = stereo[part.Length..];
            Announce();
        }
        return task == _task;
    }

    /// <summary>The decoder ends the sound a little late.</summary>
    private void TrimSound(double end)
    {
        var surplus = (int)Math.Round((_soundEnd - end) * AudioEngine.FREQUENCY);
        if (surplus > 0) _soundEnd -= (double)_sound.DropLast(surplus) / AudioEngine.FREQUENCY;
    }

    private void EndRun(int task, double position, bool hadPictures)
    {
        if (_order.WithSound && Info!.HasSound && !AddSound(task, [], position)) return;

        lock (_lock)
        {
            if (task != _task) return;

            _decoder = null;
            _isDecoding = false;
            TrimSound(_runStart + position);
            _run += Math.Max(0, CountRuns(position) - 1);
            if (_loops && hadPictures) BeginNextRun(_runStart + position);
            else _endClock = _runStart + position;
            Announce();
        }
    }

    private void Fail(int task, MediaException failure)
    {
        lock (_lock)
        {
            // What was decoded before is still shown.
            if (_pictures.Count > 0 && _info is { HasSound: true } && !AddSound(task, [], _decodedUntil)) return;
            if (task != _task) return;

            _decoder = null;
            _isDecoding = false;
            _failure = failure;
            Announce();
        }
    }

    private sealed record State(VideoInfo? Info, double ReadyUntil, double? EndClock, MediaException? Failure);
}
