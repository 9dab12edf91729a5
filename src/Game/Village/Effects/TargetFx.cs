using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Village.Visits;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A badge over the roof of a building that is worth a shot. It can be pressed like the building itself.</summary>
public sealed class TargetFx : VillageBuildingFx
{
    private const float IntoRoof = 4;
    private const float TipToHead = 44;
    private const float HeadSize = 120;

    /// <summary>How many strips of a building the badge's tip needs on either side.</summary>
    private const int Tip = 1;

    private const float Hop = 18;
    private const float HopTime = 0.4f;
    private const int Buildings = 5;

    private readonly Picture _badge = new(Pictures.BattleTarget) { Anchor = Anchor.Stretch, Pivot = new(0.5f, 0) };
    private readonly ClickListener _place = new()
    {
        Size = new(144, 172), Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), IgnoreLockers = true,
    };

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

    /// <summary>Where it can be pressed.</summary>
    public Node Badge => _place;

    private HouseContainerView Plot => (HouseContainerView)Parent!;

    public override void Play()
    {
        if (Plot.House is { } house)
        {
            _place.Position = PlaceOn(house.Silhouette);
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

    // As near to the middle as it can stand without hiding much of the building.
    private Vector2 PlaceOn(Silhouette house) =>
        Enumerable.Range(0, house.Strips)
            .Where(strip => house.RoofAt(strip, Tip) > 0)
            .Select(strip => TouchRoof(house, strip))
            .DefaultIfEmpty()
            .MinBy(place => ShareHidden(house, place) + (MathF.Abs(place.X) / Width));

    // The badge stands on the roof, or lower if the owner's card or the counters are in the way. There it keeps away from the building's
    // edge, where its tip could point past the wall.
    private Vector2 TouchRoof(Silhouette house, int strip)
    {
        float x = house.MiddleOf(strip) - (Width / 2), roof = house.RoofAt(strip, Tip) - IntoRoof;
        float room = (Height / 2) - Plot.Y - VillageEnemyUIView.LowestAbove(Plot.X + x, HeadSize) - Hop - _place.Height;
        return new(x, roof <= room ? roof : MathF.Min(room, house.RoofAt(strip, 3 * Tip) - IntoRoof));
    }

    private float ShareHidden(Silhouette house, Vector2 place)
    {
        float left = place.X + ((Width - HeadSize) / 2), bottom = place.Y + TipToHead;
        return house.HiddenBy(new(left, bottom, left + HeadSize, bottom + HeadSize)) / (HeadSize * HeadSize);
    }

    private void Move(Motion motion)
    {
        _motion?.Kill();
        _motion = motion.OwnedBy(this);
    }
}
