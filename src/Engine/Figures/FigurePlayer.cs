using System.Numerics;
using HoardQuest.Engine.Drawing;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace HoardQuest.Engine.Figures;

/// <summary>
/// Plays clips on tracks and knows where every part of the figure is. A higher track replaces what lower ones say
/// about the same property of the same part.
/// </summary>
public sealed class FigurePlayer
{
    private const float NotPlaced = -1;

    private readonly FigureData _figure;
    private readonly FigurePose _pose;
    private readonly FigurePose _byHand;
    private readonly List<FigureTrack> _tracks = [];
    private readonly Matrix3x2[] _places;
    private readonly float[] _alphas;
    private readonly bool[] _shown;
    private List<FigureEvent> _heard = new(2);
    private List<FigureEvent> _told = new(2);
    private bool _isPosed;

    public FigurePlayer(FigureData figure)
    {
        _figure = figure;
        _pose = new FigurePose(figure.Parts.Count);
        _byHand = new FigurePose(figure.Parts.Count);
        _places = new Matrix3x2[figure.Parts.Count];
        _alphas = new float[figure.Parts.Count];
        _shown = new bool[figure.Parts.Count];
    }

    /// <summary>Raised for the events of the clips, and with "end" when a clip that doesn't loop is over on the lowest track.</summary>
    public event Action<string, float>? Heard;

    public FigureData Figure => _figure;

    /// <summary>Stops everything, blends too.</summary>
    public bool IsFrozen { get; set; }

    /// <summary>The clip that was started last on a track, even if it is over.</summary>
    public string? ClipOn(int track) => track < _tracks.Count ? _tracks[track].Name : null;

    /// <summary>Seconds that have passed of the clip on this track.</summary>
    public float TimeOn(int track) => track < _tracks.Count ? _tracks[track].Time : 0;

    /// <summary>Starts a clip at once; null lets go of everything that the track moved.</summary>
    public void Play(string? clip, int track = 0, float blend = 0.2f)
    {
        Pose();
        Track(track).Play(Find(clip), clip, blend);
        _isPosed = false;
    }

    /// <summary>Starts a clip when the one that plays is over, or at the end of its present round if it loops.</summary>
    public void Queue(string clip, int track = 0, float blend = 0.2f)
    {
        if (Track(track).IsPlaying)
        {
            Track(track).Next = new QueuedClip(Find(clip)!, clip, blend);
        }
        else
        {
            Play(clip, track, blend);
        }
    }

    /// <summary>0 holds the clip, 2 plays it twice as fast. The next clip begins at 1 again.</summary>
    public void SetSpeed(float speed, int track = 0) => Track(track).Speed = Math.Clamp(speed, 0, 2);

    /// <summary>The number of a part, to move it by hand.</summary>
    public int Part(string name)
    {
        for (int i = 0; i < _figure.Parts.Count; i++)
        {
            if (_figure.Parts[i].Name == name)
            {
                return i;
            }
        }

        throw new ArgumentException($"{_figure.Name} has no part \"{name}\".", nameof(name));
    }

    /// <summary>Moves a part by hand, whatever the clips say. Turn and alpha use X alone.</summary>
    public void Set(int part, FigureProperty property, Vector2 value)
    {
        _byHand.Set(FigurePose.Index(part, property), value);
        _isPosed = false;
    }

    public void Set(int part, FigureProperty property, float value) => Set(part, property, new Vector2(value, value));

    /// <summary>Hides a part by hand, or shows it again. What the clips have swapped out stays hidden.</summary>
    public void Show(int part, bool shows) => Set(part, FigureProperty.Alpha, shows ? 1 : 0);

    public void Update(float seconds)
    {
        if (IsFrozen || (seconds <= 0 && _heard.Count == 0))
        {
            return;
        }

        bool moves = false;
        for (int i = 0; i < _tracks.Count; i++)
        {
            moves |= _tracks[i].IsMoving;
            _tracks[i].Update(seconds, i == 0, _heard);
        }

        _isPosed &= !moves;
        if (_heard.Count > 0)
        {
            TellEvents();
        }
    }

    /// <summary>
    /// Gives a part's opacity, and the matrix that takes pixels of the canvas, y downward, to where the part has moved them.
    /// False if the part doesn't show.
    /// </summary>
    public bool TryPlace(int part, out Matrix3x2 place, out float alpha)
    {
        if (!_isPosed)
        {
            Pose();
        }

        (place, alpha) = (_places[part], _alphas[part]);
        return _shown[part] && alpha > 0;
    }

    /// <summary>Where a named point of the figure is now, in pixels of its canvas.</summary>
    public Vector2 Point(string name)
    {
        if (!_isPosed)
        {
            Pose();
        }

        for (int i = 0; i < _figure.Points.Count; i++)
        {
            if (_figure.Points[i] is var point && point.Name == name)
            {
                return _places[point.Part].Map(point.At);
            }
        }

        throw new ArgumentException($"{_figure.Name} has no point \"{name}\".", nameof(name));
    }

    private FigureTrack Track(int number)
    {
        while (_tracks.Count <= number)
        {
            _tracks.Add(new FigureTrack(_figure.Parts.Count));
        }

        return _tracks[number];
    }

    private FigureClip? Find(string? clip) =>
        clip is null ? null
        : _figure.Clips.TryGetValue(clip, out var found) ? found
        : throw new ArgumentException(
            $"{_figure.Name} has no clip \"{clip}\"; it has {string.Join(", ", _figure.Clips.Keys)}.", nameof(clip));

    // A listener may start other clips, which may raise events of their own in a later frame.
    private void TellEvents()
    {
        (_heard, _told) = (_told, _heard);
        foreach (var what in _told)
        {
            Heard?.Invoke(what.Name, what.Value);
        }

        _told.Clear();
    }

    private void Pose()
    {
        _isPosed = true;
        _pose.Reset();
        foreach (var track in _tracks)
        {
            track.Apply(_pose);
        }

        for (int i = 0; i < _pose.Count; i++)
        {
            if (_byHand.IsSet(i))
            {
                _pose.Set(i, _byHand[i]);
            }
        }

        for (int i = 0; i < _places.Length; i++)
        {
            _shown[i] = !_figure.Parts[i].Hidden;
            _alphas[i] = NotPlaced;
        }

        foreach (var track in _tracks)
        {
            Swap(track);
        }

        for (int i = 0; i < _places.Length; i++)
        {
            PlacePart(i);
        }
    }

    private void Swap(FigureTrack track)
    {
        if (track.Clip is not { } clip)
        {
            return;
        }

        for (int i = 0; i < clip.Swaps.Count; i++)
        {
            var swap = clip.Swaps[i];
            int chosen = swap.Keys[0].Part;
            for (int j = 0; j < swap.Keys.Count; j++)
            {
                chosen = swap.Keys[j].Time <= track.Time ? swap.Keys[j].Part : chosen;
            }

            for (int j = 0; j < swap.Parts.Count; j++)
            {
                _shown[swap.Parts[j]] = swap.Parts[j] == chosen;
            }
        }
    }

    private void PlacePart(int index)
    {
        if (_alphas[index] != NotPlaced)
        {
            return;
        }

        var part = _figure.Parts[index];
        Vector2 scale = _pose[index, FigureProperty.Scale], move = _pose[index, FigureProperty.Move];
        float turn = _pose[index, FigureProperty.Turn].X * (MathF.PI / 180);
        var pivot = new System.Numerics.Vector2(part.Pivot.X, part.Pivot.Y);
        _places[index] = Matrix3x2.CreateScale(scale.X, scale.Y, pivot) * Matrix3x2.CreateRotation(turn, pivot)
            * Matrix3x2.CreateTranslation(move.X, move.Y);
        _alphas[index] = Math.Clamp(_pose[index, FigureProperty.Alpha].X, 0, 1);
        if (part.Parent < 0)
        {
            return;
        }

        PlacePart(part.Parent);
        _places[index] *= _places[part.Parent];
        _alphas[index] *= _alphas[part.Parent];
    }
}
