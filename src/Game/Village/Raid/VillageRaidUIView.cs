using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Village.Visits;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>What lies over a village that is raided: its pits, what has been found so far, and how it has ended.</summary>
public sealed class VillageRaidUIView : Node, IVillageUIView
{
    private const long LongestSum = 1_000_000_000;
    private const float PartyStarts = 0.7f;
    private const float PartyEnds = 3.5f;
    private const float TitleTime = 0.3f;
    private const float NoCoinsOverPit = 120;
    private const float NoCoinsFromEdge = 24;

    // The panel at the end may come while the words are still there.
    private const float NoCoinsOverEnd = -200;

    /// <summary>Where the pet stands, from the middle of its pit.</summary>
    public static readonly Vector2 PetBesidePit = new(-120, -40);

    private static readonly FontStyle Gold =
        Fonts.Counter with { Size = 52, Color = new Color(0xFF, 0xF7, 0xC2), BottomColor = new Color(0xFF, 0xC7, 0x2E) };

    private readonly Node _pitsRoot = new() { Anchor = Anchor.Stretch };
    private readonly VillageEnemyUIView _enemyView = new();
    private readonly Label _foundCoinsText = new("") { Font = Gold, Place = (116, 18, 300, 72) };
    private readonly VillageRaidTriesCounter _triesCounter = new() { Anchor = Anchor.Bottom, Y = 118 };
    private readonly Party _party = new() { Place = (0, 120, 1080, 1080) };
    private readonly Label _noCoinsPopup = new(Texts.RaidEmptyLabel) { Font = Fonts.Spin, FontSize = 38, Scale = 0 };
    private readonly Node _endCongrat = new() { Place = (90, 430, 900, 324), Touchable = false };
    private readonly RaidEndPanel _endPanel = new();
    private readonly PressBursts _presses = new();
    [Inject] private readonly Live<RaidEnemyModel> _enemy = null!;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    private Party? _farParty;
    private Motion? _noCoinsSequence;

    public VillageRaidUIView()
    {
        Anchor = Anchor.Stretch;
        Node foundCoins = new()
        {
            Place = (306, 312, 444, 108),
            Children =
            [
                new Picture(Pictures.HudCounter) { Place = (44, 6, 400, 96) },
                new Picture(Pictures.IconCoin) { Place = (0, 0, 108, 108) },
                _foundCoinsText,
            ],
        };
        Children = [_pitsRoot, _enemyView, foundCoins, _triesCounter, _noCoinsPopup, _endCongrat, _party, _endPanel, _presses];
    }

    /// <summary>The player has pressed several times in a row.</summary>
    public event Action? OnDoubleClick
    {
        add => _presses.OnDoubleClick += value;
        remove => _presses.OnDoubleClick -= value;
    }

    /// <summary>Whether a pit is being dug up, or its coins still fly.</summary>
    public bool IsDigging { get; private set; }

    public Button CloseButton => _endPanel.CloseButton;

    /// <summary>Begins a raid, with a pit at each place that the village has for one.</summary>
    public IReadOnlyList<RaidPitView> Init(RaidEnemyVillage village, VillageView view)
    {
        _pictures.Load("raid").Forget();
        _pictures.Load("fx").Forget();
        var enemy = _enemy.Value;
        _enemyView.UpdateEnemyUI(enemy, enemy.Coin.CurrentValue * village.Multiplier);
        _triesCounter.Fill(village.AvailableDigs);
        IsDigging = false;
        UpdateFoundCoins(0);
        _endPanel.Hide();
        _endCongrat.DestroyChildren();
        _party.Stop();
        _farParty = view.Sky.Add(new Party { Place = (0, 900, 1080, 1080), Rotation = 180 });
        _pitsRoot.DestroyChildren();
        return
        [
            .. view.PitWorldTransforms.Select((place, id) => _pitsRoot.Add(new RaidPitView(id)
            {
                Anchor = place.Anchor, Position = place.Position, Size = place.Size, Room = MathF.Min(place.X, Stage.Width - place.X),
            })),
        ];
    }

    public void UpdateFoundCoins(long coins) =>
        _foundCoinsText.Text = StringFormatHelper.ConvertValueToSuffixedFormat(coins, LongestSum, 0);

    public void UpdateTriesCounter(int left) => _triesCounter.Show(left);

    /// <summary>Digs a pit up; done when the player sees what is in it.</summary>
    public async Task ShowDigging(RaidPitView pit, DigFind find, bool quick)
    {
        IsDigging = true;
        pit.ShowsHand = false;
        pit.MoveToTop();
        if (find.IsEmpty && !quick)
        {
            ShowNoCoins(pit);
        }

        await pit.Dig(find, quick);
        if (find.Coins > 0 && !quick)
        {
            _audioManager.PlaySound(Sounds.CoinsFountain);
            pit.ShowCoins(find.Coins);
            _ = Motions.Wait(RaidPitView.CoinsFly, () => IsDigging = false).OwnedBy(pit);
        }
        else
        {
            IsDigging = false;
        }
    }

    /// <summary>Brings the player's pet to a pit, where it digs: behind that pit, and in front of all others.</summary>
    public RaidPetView ShowPet(RaidPitView pit)
    {
        // Near the left edge there is room on the other side only.
        bool isMirrored = pit.X + PetBesidePit.X < RaidPetView.PetSize / 2;
        var beside = isMirrored ? PetBesidePit with { X = -PetBesidePit.X } : PetBesidePit;
        pit.ShowsHand = false;
        pit.MoveToTop();
        var pet = _pitsRoot.Insert(_pitsRoot.Children.Count - 1, new RaidPetView
        {
            Anchor = pit.Anchor, Position = pit.Position + beside, IsMirrored = isMirrored,
        });
        pet.Init();
        pet.Action(null);
        pet.Show();
        return pet;
    }

    /// <summary>Tells how many coins were dug up, with the pet's in a sum of their own.</summary>
    public void ShowEndPanel(long found, long additional, bool isPerfect)
    {
        string clear = StringFormatHelper.ConvertValueToThousedFormat(found - additional),
            extra = additional > 0 ? $"(+{StringFormatHelper.ConvertValueToThousedFormat(additional)})" : "";
        _endPanel.Text.SetKey(Texts.RaidEndText, new Markup($"<color=#FFFF00>{clear}</color> {extra}"), _enemyView.EnemyName);
        _endPanel.Show();
        if (isPerfect)
        {
            EnableEndCongrat();
            Motions.Wait(PartyStarts, Celebrate).OwnedBy(this);
        }
    }

    public void Dispose()
    {
        _noCoinsSequence?.Complete();
        _party.Stop();
        _pitsRoot.DestroyChildren();
    }

    // Nobody waits for it: the next pit can be dug up meanwhile.
    private void ShowNoCoins(RaidPitView pit)
    {
        _noCoinsSequence?.Kill();
        _noCoinsPopup.Scale = 0;
        var place = FromWindow(pit.ToWindow(default));
        float room = (Stage.Width / 2) - _noCoinsPopup.Width - NoCoinsFromEdge;
        _noCoinsPopup.Position = new Vector2(Math.Clamp(place.X, -room, room), Math.Max(place.Y + NoCoinsOverPit, NoCoinsOverEnd));
        _noCoinsSequence = Motions.Sequence()
            .Wait(1)
            .Append(_noCoinsPopup.ScaleTo(2, 0.5f, from: 0))
            .Wait(0.5f)
            .Append(_noCoinsPopup.ScaleTo(0, 0.5f, from: 2))
            .OwnedBy(this);
    }

    private void EnableEndCongrat()
    {
        _endCongrat.Add(new Headline(Figures.RaidTriumph, Texts.RaidPerfectTitle, fontSize: 90, width: 604) { Anchor = Anchor.Stretch });
        _endCongrat.ScaleTo(1, TitleTime, from: 0).OwnedBy(this);
    }

    private void Celebrate()
    {
        _party.Fall(0.9f, PartyEnds - PartyStarts - 0.9f);
        _farParty?.Fall(1.3f, PartyEnds - PartyStarts - 1.3f);
    }
}
