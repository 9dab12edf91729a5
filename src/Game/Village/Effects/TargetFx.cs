using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Touch;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A badge over the roof of a building that is worth a shot. It can be pressed like the building itself.</summary>
public sealed class TargetFx : VillageBuildingFx
{
    /// <summary>How far below the village's upper edge it stays, clear of the card with the rival's name.</summary>
    private const float Highest = 322;
    private const float IntoRoof = 12;
    private const float Hop = 18;
    private const float HopTime = 0.4f;
    private const int Buildings = 5;

    private readonly Picture _badge = new(Pictures.BattleTarget) { Anchor = Anchor.Stretch, Pivot = new(0.5f, 0) };
    private readonly ClickListener _place = new() { Size = new(144, 172), Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), IgnoreLockers = true };
    [Inject] private readonly PictureStore _pictures = null!;
    private Motion? _motion;
    private bool _isChosen;

    public TargetFx()
    {
        Enabled = false;
        _place.Add(_badge);
        Children = [_place];
    }

    public event Action? Clicked
    {
        add => _place.Clicked += value;
        remove => _place.Clicked -= value;
    }

    private HouseContainerView Plot => (HouseContainerView)Parent!;

    public override void Play()
    {
        if (Plot.House is { } house)
        {
            var sprite = _pictures.Get(house.CurrentIcon);
            float roof = (1 - (sprite.Seen.Top / sprite.Size.Y)) * Height, ground = (Height / 2) - Plot.Y;
            _place.Y = MathF.Min(roof - IntoRoof, ground - Highest - _place.Height);
        }

        _isChosen = false;
        Enabled = true;
        Move(_badge.ScaleTo(1, 0.3f, from: 0).SetEase(Ease.BackOut));
    }

    /// <summary>The player has pressed this one: it ducks, jumps up, and is gone.</summary>
    public void Choose()
    {
        _isChosen = true;
        Move(Motions.Sequence()
            .Append(_badge.ScaleTo(0.75f, 0.08f))
            .Append(_badge.ScaleTo(1.35f, 0.14f, from: 0.75f))
            .Append(_badge.ScaleTo(0, 0.16f, from: 1.35f).SetEase(Ease.QuadIn))
            .OnComplete(() => Enabled = false));
    }

    public override void Stop()
    {
        if (Enabled && !_isChosen)
        {
            Move(_badge.ScaleTo(0, 0.16f).SetEase(Ease.QuadIn).OnComplete(() => Enabled = false));
        }
    }

    // They hop one after another, like a wave through the village.
    protected override void Update()
    {
        double turn = ((GameLoop.Current.GameTime.Seconds / HopTime) + Buildings - (int)Plot.Bonus) % Buildings;
        _badge.Y = turn < 1 ? Hop * MathF.Sin((float)turn * MathF.PI) : 0;
    }

    private void Move(Motion motion)
    {
        _motion?.Kill();
        _motion = motion.OwnedBy(this);
    }
}
