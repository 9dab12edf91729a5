using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Sandbox;

/// <summary>
/// Any village to play with, without a server: press a building to choose it, then raise, lower, hit or mend it, and let each effect
/// play. Pits can be dug again and again, and the pets come to where a visit needs them.
/// </summary>
public sealed class VillageSandbox : Node
{
    private readonly Dictionary<HouseBonus, HouseContainerController> _houses = [];
    private readonly List<RaidPitView> _pits = [];
    private readonly VillageContainer _place = new();
    private readonly Label _chosenName = new("") { Font = Fonts.SmallButton, Place = (290, 24, 500, 60) };
    [Inject] private readonly ScriptableVillageSettings _settings = null!;
    private HouseBonus _chosen = HouseBonus.TownHall;
    private int _people;

    private VillageView Village => _place.Village!;

    /// <param name="more">Further buttons, beside its own.</param>
    public VillageSandbox(params IEnumerable<(string Name, Action Act)> more)
    {
        Anchor = Anchor.Stretch;
        (string Name, Action Act)[] controls =
        [
            ("<", () => Show(_people - 1)),
            (">", () => Show(_people + 1)),
            ("+", () => Raise(1)),
            ("-", () => Raise(-1)),
            ("hit", Damage),
            ("mend", Mend),
            ("target", () => Effects(place => place.AttackParticles.Play())),
            ("builders", () => Effects(place => place.ImprovmentParticles.Play())),
            ("grown", () => Effects(place => place.LevelUpParticles.Play())),
            ("bang", () => Effects(place => place.DestroyedParticles.Play())),
            ("catapult", ToggleCatapult),
            ("pits", TogglePits),
            ("corgi", () => Call("corgi", [Village.DefencePetContainer])),
            ("leo", () => Call("leo", Village.HouseContainerViews.Select(place => place.AttackPetContainer), stays: 1.25f)),
            ("racoon", () => Call("racoon", Village.PitWorldTransforms.Take(4))),
        ];
        Grid grid = new(5, 200, 96)
        {
            Anchor = Anchor.Bottom,
            Y = 170,
            Spacing = 8,
            Children =
            [
                .. controls.Concat(more).Select(static control =>
                    new Button(Buttons.Blue.Small(), control.Name) { Width = 200, Height = 92, Pressed = control.Act }),
            ],
        };
        Children = [_place, grid, _chosenName];
    }

    /// <summary>The building that the buttons are about.</summary>
    public HouseModel Chosen => _houses[_chosen].Model;

    /// <summary>Which village it shows.</summary>
    public int People => _people;

    /// <summary>Shows another village, with nothing built.</summary>
    public void Show(int people)
    {
        var villages = _settings.Villages;
        _people = (people + villages.Count) % villages.Count;
        var record = villages[_people];
        foreach (var house in _houses.Values)
        {
            house.Dispose();
        }

        _pits.Clear();
        _place.Show(new VillageView(record));
        foreach (var plot in Village.HouseContainerViews)
        {
            HouseModel model = new(plot.Bonus);
            model.SetSkin(record.LocationSkin);
            model.OnClick += () => Choose(plot.Bonus);
            var house = _houses[plot.Bonus] = Container!.Create<HouseContainerController>();
            house.Init(record, plot, model);
            house.SpawnHouse();
        }

        Choose(_chosen);
    }

    /// <summary>Adds stages to the chosen building, or takes some away.</summary>
    public void Raise(int stages)
    {
        int stage = Math.Clamp(_houses[_chosen].Model.Stage.CurrentValue + stages, 0, VillageSettingsRecord.Stages);
        Set(stage, stage == 0 ? HouseStatus.None : HouseStatus.Ok);
    }

    /// <summary>Hits the chosen building. What is hit while it is broken loses a stage.</summary>
    public void Damage()
    {
        var house = _houses[_chosen].Model;
        if (house.Status.CurrentValue == HouseStatus.Broken)
        {
            Raise(-1);
        }
        else if (house.Stage.CurrentValue > 0)
        {
            Set(house.Stage.CurrentValue, HouseStatus.Broken);
        }
    }

    protected override void Created()
    {
        Show(0);
        foreach (var building in _houses.Keys)
        {
            _chosen = building;
            Raise(3);
        }

        Choose(HouseBonus.TownHall);
    }

    private void Choose(HouseBonus building)
    {
        _chosen = building;
        _chosenName.Text = $"{_people + 1}: {building}";
    }

    private void Mend() => Raise(0);

    private void Set(int stage, HouseStatus status)
    {
        var house = _houses[_chosen].Model;
        house.SetStage(stage);
        house.SetLevel(stage);
        house.SetStatus(status);
    }

    private void Effects(Action<HouseContainerView> play)
    {
        var place = _houses[_chosen].View;
        place.AttackParticles.Stop();
        place.ImprovmentParticles.Stop();
        place.LevelUpParticles.Stop();
        place.DestroyedParticles.Stop();
        play(place);
    }

    private void ToggleCatapult()
    {
        Village.CatapultView.Enabled = !Village.CatapultView.Enabled;
        Village.CatapultView.Restart();
    }

    private void TogglePits()
    {
        if (_pits.Count > 0)
        {
            _pits.ForEach(static pit => pit.Destroy());
            _pits.Clear();
            return;
        }

        foreach (var place in Village.PitWorldTransforms)
        {
            var pit = place.Add(new RaidPitView(_pits.Count) { Anchor = Anchor.Stretch });
            pit.OnClickedEvent += () => Dig(pit).Forget();
            _pits.Add(pit);
        }
    }

    private async Task Dig(RaidPitView pit)
    {
        pit.ShowsHand = false;
        DigFind find = new(Coins: 999_999_999, Chest: null, DigsLeft: 0, ByPet: false);
        await pit.Dig(find, quick: false);
        await pit.ShowCoins(find.Coins);
    }

    // Without a time of its own, a pet stays until its action is over.
    private void Call(string pet, IEnumerable<Node> places, float? stays = null)
    {
        foreach (var place in places)
        {
            var view = place.Add(new RaidPetView());
            view.Init(pet);
            view.Action(left => Motions.Wait(stays ?? left, () => view.Hide(view.Destroy)).OwnedBy(view));
            view.Show();
        }
    }
}
