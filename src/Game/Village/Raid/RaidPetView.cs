using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Game.PetsCollections.Pets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>A pet that comes to a village out of a puff of smoke, does what it is good at, and goes again.</summary>
public sealed class RaidPetView : Node
{
    public const float PetSize = 290;

    private const float ScaleTime = 0.3f;
    private const int PuffsPerSecond = 40;

    private static readonly Vector2 Foot = new(0.5f, 62f / 512);

    private static readonly ParticleStyle Puff = new(Pictures.FxPuff)
    {
        Life = (0.35f, 0.7f), Speed = (60, 260), Direction = (0, 180), Size = (70, 130), EndSize = 1.3f, FadeOut = 0.7f,
    };

    private readonly Emitter _particleSystem = new(Puff) { Size = new Vector2(110, 60), Y = 50 };
    [Inject(Optional = true)] private readonly IPetsModel? _petsModel;
    private Figure? _pet;
    private Motion? _tween;
    private Action<float>? _applied;
    private bool _isActing;

    public RaidPetView() => Children = [_particleSystem];

    /// <summary>It looks the other way.</summary>
    public bool IsMirrored { get; init; }

    /// <summary>Chooses the pet; without an id it is the one that the player has selected.</summary>
    public void Init(string petId = "")
    {
        string id = petId.Length > 0 ? petId : _petsModel?.SelectedPetID.CurrentValue ?? PetsSettings.Pets[0].Id;
        _pet?.Destroy();
        _pet = Insert(0, new Figure(new FigureId("pet/" + id))
        {
            Clip = "idle", Size = new Vector2(PetSize), Pivot = Foot, Scale = 0, IsMirrored = IsMirrored,
        });
        _pet.Player.Heard += Hear;
    }

    /// <summary>Lets the pet act once it stands there; tells when that takes effect, with the seconds until the pet is done.</summary>
    public void Action(Action<float>? applied) => (_applied, _isActing) = (applied, true);

    public void Show(Action? shown = null) => Grow(0.3f, 1, 0.2f, () =>
    {
        shown?.Invoke();
        if (_isActing)
        {
            _pet!.Player.Play("action");
        }
    });

    public void Hide(Action? hidden = null) => Grow(0.15f, 0, 0.5f, hidden);

    private void Grow(float before, float scale, float after, Action? ended)
    {
        if (_pet is not { } pet)
        {
            throw new InvalidOperationException("Nobody has said which pet this is.");
        }

        _particleSystem.Stream(PuffsPerSecond);
        _tween?.Kill();
        _tween = Motions.Sequence()
            .Wait(before)
            .Append(pet.ScaleTo(scale, ScaleTime).SetEase(scale > 0 ? Ease.BackOut : Ease.BackIn))
            .Call(() => _particleSystem.Stop())
            .Wait(after)
            .OwnedBy(this)
            .OnComplete(() =>
            {
                _tween = null;
                ended?.Invoke();
            });
    }

    private void Hear(string name, float value)
    {
        if (name == "effect")
        {
            var applied = _applied;
            _applied = null;
            applied?.Invoke(value);
        }
        else if (name == "end")
        {
            _pet!.Player.Play("idle");
        }
    }
}
